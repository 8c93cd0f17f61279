import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { LoadManagementEntry_TrainingStatus } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { addDays, midnight } from '../../src/lib/dates'
import { timeOf, totalsOf } from './results'

const { DANGER_ZONE, LOSING_FITNESS, PRODUCTIVE, RACE_ZONE } = LoadManagementEntry_TrainingStatus

/** Minutes times how hard they felt. */
export const trainingLoadOf = (workout: Workout): number =>
  Math.round((totalsOf(workout).seconds / 60) * (workout.effort || 5))

/** How far back the long-run load looks. */
const chronicDays = 28

/**
 * An athlete's load on each day of a period: the mean of a week against that of four. Whoever does more than they are
 * used to is less ready, whoever does less is fresh, until it is too little to stay fit.
 */
export function dailyLoads(uid: number, workouts: readonly Workout[], start: number, end: number) {
  const loads = new Map<number, number>()
  for (const workout of workouts) {
    const day = midnight(timeOf(workout))
    loads.set(day, (loads.get(day) ?? 0) + (workout.trainingLoad ?? 0))
  }
  const first = Math.min(...loads.keys())
  const mean = (day: number, days: number) => {
    let sum = 0
    for (let back = 0; back < days; back++) sum += loads.get(addDays(day, -back)) ?? 0
    return sum / days
  }

  const entries = []
  for (let day = midnight(start); day <= end; day = addDays(day, 1)) {
    const chronicLoad = mean(day, chronicDays)
    // Before somebody has trained for a while there is nothing to compare with.
    if (chronicLoad === 0 || day < addDays(first, 7)) continue
    const acuteLoad = mean(day, 7)
    const acuteChronicRatio = acuteLoad / chronicLoad
    const readinessPct = Math.max(0, 2 - acuteChronicRatio)
    entries.push({
      uid,
      date: timestampFromMs(day),
      trainingLoad: loads.get(day) ?? 0,
      acuteLoad,
      chronicLoad,
      acuteChronicRatio,
      readinessPct,
      trainingStatus:
        readinessPct < 0.4
          ? DANGER_ZONE
          : readinessPct < 0.8
            ? PRODUCTIVE
            : readinessPct < 1.2
              ? RACE_ZONE
              : LOSING_FITNESS,
    })
  }
  return entries
}

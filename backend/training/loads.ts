import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { LoadManagementEntry_TrainingStatus } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { dateOf, timeOf, totalsOf } from './results'

const { DANGER_ZONE, LOSING_FITNESS, PRODUCTIVE, RACE_ZONE } = LoadManagementEntry_TrainingStatus

/** Minutes times how hard they felt. */
export const trainingLoadOf = (workout: Workout): number =>
  Math.round((totalsOf(workout).seconds / 60) * (workout.effort || 5))

const hour = 60 * 60 * 1000
const day = 24 * hour
/** How far back the long-run load looks. */
const chronicDays = 28

/**
 * The load of each day of a period, whose first and last day are given as midnights in UTC: the mean of a week against
 * that of four. Whoever does more than they are used to is less ready, whoever does less is fresh, until it is too
 * little to stay fit. Of several athletes it is what they do on average.
 */
export function dailyLoads(workouts: readonly Workout[], athletes: number, start: number, end: number) {
  const loads = new Map<number, number>()
  let first = Number.POSITIVE_INFINITY
  for (const workout of workouts) {
    const time = timeOf(workout)
    first = Math.min(first, time)
    if (time < start - (chronicDays + 1) * day) continue
    const date = Date.parse(dateOf(workout))
    loads.set(date, (loads.get(date) ?? 0) + (workout.trainingLoad ?? 0) / athletes)
  }
  const mean = (date: number, days: number) => {
    let sum = 0
    for (let back = 0; back < days; back++) sum += loads.get(date - back * day) ?? 0
    return sum / days
  }

  const entries = []
  for (let date = start; date <= end; date += day) {
    const chronicLoad = mean(date, chronicDays)
    // Before somebody has trained for a while there is nothing to compare with.
    if (chronicLoad === 0 || date < first + 6 * day) continue
    const acuteLoad = mean(date, 7)
    const acuteChronicRatio = acuteLoad / chronicLoad
    const readinessPct = Math.max(0, 2 - acuteChronicRatio)
    entries.push({
      // At noon in UTC nearly every clock shows this day.
      date: timestampFromMs(date + 12 * hour),
      trainingLoad: loads.get(date) ?? 0,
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

import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { LoadManagementEntry_TrainingStatus } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import type { CalendarDate } from '../../src/lib/dates'
import { day, hour } from '../../src/lib/spans'
import type { TrainingDay } from './days'
import { totalsOf } from './results'

const { DANGER_ZONE, LOSING_FITNESS, PRODUCTIVE, RACE_ZONE } = LoadManagementEntry_TrainingStatus

/** Minutes times how hard they felt. */
export const trainingLoadOf = (workout: Workout): number =>
  Math.round((totalsOf(workout).seconds / 60) * (workout.effort || 5))

/** How far back the long-run load looks. */
const chronicDays = 28

const dateAt = (time: number): CalendarDate => new Date(time).toISOString().slice(0, 10)

/**
 * The load on each day of a period: the mean of a week against that of four. Whoever does more than they are used to is
 * less ready, whoever does less is fresh, until it is too little to stay fit. Of several athletes it is what they do on
 * average.
 */
export function dailyLoads(
  athletes: readonly (readonly TrainingDay[])[],
  from: CalendarDate,
  until: CalendarDate,
) {
  const [start, end] = [Date.parse(from), Date.parse(until)]
  const earliest = dateAt(start - chronicDays * day)
  const loads = new Map<CalendarDate, number>()
  let first = until
  for (const days of athletes) {
    const begin = days.at(-1)?.date
    if (begin && begin < first) first = begin
    for (const { date, load } of days) {
      if (date < earliest) break
      loads.set(date, (loads.get(date) ?? 0) + load / athletes.length)
    }
  }
  const firstDay = Date.parse(first)
  /** The mean of the last days, but of none from before they trained at all. */
  const mean = (time: number, most: number) => {
    const days = Math.min(most, (time - firstDay) / day + 1)
    let sum = 0
    for (let back = 0; back < days; back++) sum += loads.get(dateAt(time - back * day)) ?? 0
    return sum / days
  }

  const entries = []
  for (let time = start; time <= end; time += day) {
    // Before somebody has trained for a while there is nothing to compare with.
    if (time < firstDay + 7 * day) continue
    const chronicLoad = mean(time, chronicDays)
    if (chronicLoad === 0) continue
    const acuteLoad = mean(time, 7)
    const acuteChronicRatio = acuteLoad / chronicLoad
    const readinessPct = Math.max(0, 2 - acuteChronicRatio)
    entries.push({
      // At ten in UTC it is this day from Hawaii to New Zealand, in summer, too.
      date: timestampFromMs(time + 10 * hour),
      trainingLoad: loads.get(dateAt(time)) ?? 0,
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

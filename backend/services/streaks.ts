import type { Timestamp } from '@bufbuild/protobuf/wkt'
import { Streaks } from '../../protocol/gen/halvex/app/v3/streaks_pb'
import { dateIn } from '../../src/lib/dateIn'
import type { CalendarDate } from '../../src/lib/dates'
import { hour } from '../../src/lib/spans'
import { addDate, daysLater, didCompleteOn, type StreakData } from '../../src/lib/streaks'
import { clockOf } from '../../src/lib/zonedTimes'
import { dateOf, timeOf } from '../dates'
import { service } from '../service'

/** What somebody did, and where. */
interface Deed {
  readonly time: number
  readonly timezone: string | undefined
  readonly date: CalendarDate
}

const deedAt = (time: Timestamp | undefined, timezone: string | undefined): Deed => ({
  time: timeOf(time),
  timezone,
  date: dateIn(timezone, timeOf(time)),
})

/** A day counts when somebody trained on it or checked in, by the clocks where they did. */
export const streaks = service(Streaks, ({ tables }) => ({
  listStreaks(_, { uid }) {
    const workouts = tables.workouts.by('uid', uid).filter(({ sharedWith }) => sharedWith.includes(uid))
    const trained = workouts.map(({ timestamp, timezone }) => deedAt(timestamp, timezone))
    const responses = tables.journalResponses.by('uid', uid)
    const checkedIn = responses.map(({ createdAt, timezone }) => deedAt(createdAt, timezone))
    return {
      streaks: {
        workoutStreaks: streaksOf(trained),
        journalStreaks: streaksOf(checkedIn),
        overallStreaks: streaksOf([...trained, ...checkedIn]),
      },
    }
  },
}))

function streaksOf(deeds: readonly Deed[]) {
  const days = [...new Set(deeds.map(({ date }) => date))]
  return [...new Set([...days, ...skippedDays(deeds)])]
    .reduce<readonly StreakData[]>(addDate, [])
    .map((streak) => ({
      start: dateOf(streak.start),
      end: dateOf(streak.end),
      count: days.filter((date) => didCompleteOn(streak, date)).length,
    }))
}

/** Whoever flies west over the date line never has most of a day: that one isn't missed. */
function skippedDays(deeds: readonly Deed[]): readonly CalendarDate[] {
  const inOrder = deeds.toSorted((one, other) => one.time - other.time)
  return inOrder.flatMap((deed, index) => {
    const before = inOrder[index - 1]
    if (!before?.timezone || !deed.timezone || before.timezone === deed.timezone) return []
    const skipped = daysLater(before.date, 1)
    const gained = aheadOfUtc(deed.timezone, deed.time) - aheadOfUtc(before.timezone, before.time)
    return gained > 12 * hour && daysLater(skipped, 1) === deed.date ? skipped : []
  })
}

const aheadOfUtc = (timezone: string, time: number) => clockOf(timezone, time) - time

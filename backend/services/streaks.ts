import { Streaks } from '../../protocol/gen/halvex/app/v3/streaks_pb'
import type { CalendarDate } from '../../src/lib/dates'
import { addDate, type StreakData } from '../../src/lib/streaks'
import { dateIn, dateOf, timeOf } from '../dates'
import { service } from '../service'
import { trainedAt } from '../training/results'

/** A day counts when somebody trained on it or answered a question of the check-in. */
export const streaks = service(Streaks, ({ tables }) => ({
  /** Days are those of the time zone asked for, or else of the last one in which the caller did something. */
  listStreaks({ timezone }, { uid }) {
    const workouts = tables.workouts.by('uid', uid).filter(({ sharedWith }) => sharedWith.includes(uid))
    const responses = tables.journalResponses.by('uid', uid)
    const zone = timezone || responses.at(-1)?.timezone || workouts.at(-1)?.timezone
    const trained = workouts.map((workout) => dateIn(zone, trainedAt(workout)))
    const checkedIn = responses.map(({ createdAt }) => dateIn(zone, timeOf(createdAt)))
    return {
      streaks: {
        workoutStreaks: streaksOf(trained),
        journalStreaks: streaksOf(checkedIn),
        overallStreaks: streaksOf([...trained, ...checkedIn]),
      },
    }
  },
}))

const streaksOf = (days: readonly CalendarDate[]) =>
  [...new Set(days)]
    .reduce<readonly StreakData[]>(addDate, [])
    .map(({ start, end, count }) => ({ start: dateOf(start), end: dateOf(end), count }))

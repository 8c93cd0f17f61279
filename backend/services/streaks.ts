import { Streaks } from '../../protocol/gen/halvex/app/v3/streaks_pb'
import type { CalendarDate } from '../../src/lib/dates'
import { addDate, type StreakData } from '../../src/lib/streaks'
import { dateOf } from '../dates'
import { service } from '../service'
import { trainedOn } from '../training/results'
import { checkedInOn } from './journalQuestions'

/** A day counts when somebody trained on it or answered a question of the check-in, by the clocks where they did. */
export const streaks = service(Streaks, ({ tables }) => ({
  listStreaks(_, { uid }) {
    const workouts = tables.workouts.by('uid', uid).filter(({ sharedWith }) => sharedWith.includes(uid))
    const trained = workouts.map(trainedOn)
    const checkedIn = tables.journalResponses.by('uid', uid).map(checkedInOn)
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

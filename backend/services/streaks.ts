import { Streaks } from '../../protocol/gen/halvex/app/v3/streaks_pb'
import { addDate, type StreakData } from '../../src/features/streaks/streak'
import { dateOf, timeFrom } from '../../src/gateway/wire'
import { toCalendarDate } from '../../src/lib/dates'
import { service } from '../service'
import { timeOf } from '../training/results'

/** A day counts when somebody trained on it or answered a question of the check-in. */
export const streaks = service(Streaks, ({ tables }) => ({
  listStreaks(_, { uid }) {
    const workouts = tables.workouts
      .all()
      .filter((workout) => workout.uid === uid && workout.sharedWith.includes(uid))
      .map((workout) => toCalendarDate(timeOf(workout)))
    const checkIns = tables.journalResponses
      .all()
      .flatMap(({ uid: owner, createdAt }) =>
        owner === uid && createdAt ? toCalendarDate(timeFrom(createdAt)) : [],
      )
    return {
      streaks: {
        workoutStreaks: streaksOf(workouts),
        journalStreaks: streaksOf(checkIns),
        overallStreaks: streaksOf([...workouts, ...checkIns]),
      },
    }
  },
}))

const streaksOf = (days: readonly string[]) =>
  [...new Set(days)]
    .reduce<readonly StreakData[]>(addDate, [])
    .map(({ start, end, count }) => ({ start: dateOf(start), end: dateOf(end), count }))

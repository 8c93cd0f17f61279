import { endOfDay, midnight } from '../../lib/dates'
import type { Listeners } from '../../store/listeners'
import { ListJournalQuestions, ListJournalResponses } from '../journal/journalsOperations'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { Workout } from './workout'
import { ListPastWorkoutResults } from './workoutsOperations'

export const workoutsListeners: Listeners = (listen) => {
  // Beside one's own workouts stands how one felt on their days.
  listen({
    actionCreator: ListPastWorkoutResults.fulfilled,
    effect({ payload, meta }, { dispatch, getState }) {
      const range = daysOf(payload.workouts)
      const { auth, journal } = getState()
      if (!range || meta.arg.uid !== auth.userId) return
      if (journal.questions.length === 0) void dispatch(ListJournalQuestions())
      void dispatch(ListJournalResponses({ range, userId: auth.userId }))
    },
  })
}

/** From the first day of these workouts to the last. */
function daysOf(workouts: readonly Workout[]): TimeSeriesRange | undefined {
  const times = workouts.map(({ timestamp }) => timestamp)
  if (times.length === 0) return undefined
  return { start: midnight(Math.min(...times)), end: endOfDay(Math.max(...times)) }
}

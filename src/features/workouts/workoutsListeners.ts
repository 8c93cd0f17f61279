import { endOfDay, midnight } from '../../lib/dates'
import { now } from '../../lib/now'
import type { Listeners } from '../../store/listeners'
import {
  ListJournalQuestions,
  ListJournalResponses,
  ListJournalResponsesSummary,
} from '../journal/journalsOperations'
import { reaches } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { Workout } from './workout'
import { ListCalendarWorkoutResults, ListPastWorkoutResults } from './workoutsOperations'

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

  // And for coaches, beside the results of an event, how everybody did.
  listen({
    actionCreator: ListCalendarWorkoutResults.fulfilled,
    async effect({ payload, meta }, { dispatch, getState }) {
      if (!meta.arg.withCheckIns || !reaches(selectRole(getState()), 'coach')) return
      if (getState().journal.questions.length === 0) await dispatch(ListJournalQuestions())
      const today = { start: midnight(now()), end: endOfDay(now()) }
      const days = daysOf(payload.workouts) ?? today
      const range = {
        start: Math.min(days.start, today.start),
        end: Math.max(days.end, today.end),
      }
      void dispatch(ListJournalResponsesSummary({ range }))
    },
  })
}

/** From the first day of these workouts to the last. */
function daysOf(workouts: readonly Workout[]): TimeSeriesRange | undefined {
  const times = workouts.map(({ timestamp }) => timestamp)
  if (times.length === 0) return undefined
  return { start: midnight(Math.min(...times)), end: endOfDay(Math.max(...times)) }
}

import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { hasSignedIn } from '../auth/authSelectors'
import { BatchCreateResponses, CreateJournalResponse } from '../journal/journalsOperations'
import { CreateWorkout, DeleteWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import { ListStreaks } from './streaksOperations'

export const streaksListeners: Listeners = (listen) => {
  listen({ predicate: hasSignedIn, effect: (_, { dispatch }) => void dispatch(ListStreaks()) })

  // Only the gateway knows whether a day still counts: there may be more on it than the workout that has gone.
  listen({
    matcher: isAnyOf(UpdateWorkout.fulfilled, DeleteWorkout.fulfilled),
    effect: (_, { dispatch }) => void dispatch(ListStreaks()),
  })

  // A new day can't be added to streaks that aren't loaded.
  listen({
    matcher: isAnyOf(
      CreateWorkout.fulfilled,
      CreateJournalResponse.fulfilled,
      BatchCreateResponses.fulfilled,
    ),
    effect(_, { dispatch, getState }) {
      if (!getState().streaks.overallStreaks) void dispatch(ListStreaks())
    },
  })
}

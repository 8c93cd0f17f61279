import { createReducer } from '@reduxjs/toolkit'
import type { CalendarDate } from '../../lib/dates'
import { addDate, type StreakData } from '../../lib/streaks'
import { BatchCreateResponses, CreateJournalResponse } from '../journal/journalsOperations'
import type { Workout } from '../workouts/workout'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { ListStreaks } from './streaksOperations'

export interface StreaksState {
  /** Of the signed-in user, the newest first; nothing until they were loaded. */
  readonly overallStreaks?: readonly StreakData[]
}

const withDay = ({ overallStreaks }: StreaksState, date: CalendarDate): StreaksState => ({
  overallStreaks: overallStreaks && addDate(overallStreaks, date),
})

/** Whether whoever logged it did it too: coaches also write down what others did. */
const tookPart = ({ sharedWith, recordedBy, uid }: Workout) => sharedWith.includes(recordedBy ?? uid)

// A new day counts at once: the celebration of it doesn't wait for the gateway.
export const streaksReducer = createReducer<StreaksState>({}, (builder) =>
  builder
    .addCase(ListStreaks.fulfilled, (_, { payload: overallStreaks }) => ({ overallStreaks }))
    .addCase(CreateWorkout.fulfilled, (state, { payload: { workout } }) =>
      tookPart(workout) ? withDay(state, workout.date) : state,
    )
    .addCase(CreateJournalResponse.fulfilled, (state, { payload }) => withDay(state, payload.date))
    .addCase(BatchCreateResponses.fulfilled, (state, { payload: [first] }) =>
      first ? withDay(state, first.date) : state,
    ),
)

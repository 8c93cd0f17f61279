import { createAction, createReducer } from '@reduxjs/toolkit'
import type { EventWorkoutResultsOrder, EventWorkoutResultsTab } from './eventWorkoutResults'

/** How the user last ordered each tab of the results: it is the same for every event. */
export type EventResultsState = Readonly<Record<EventWorkoutResultsTab, EventWorkoutResultsOrder>>

export const SetSortByEventWorkoutsTableColumn = createAction<
  EventWorkoutResultsOrder & { readonly tab: EventWorkoutResultsTab }
>('SetSortByEventWorkoutsTableColumn')

const start: EventResultsState = {
  // The fastest first.
  assigned: { column: 'pace', isAscending: false },
  modified: { column: 'athlete', isAscending: true },
  noWorkout: { column: 'rsvp', isAscending: true },
}

export const eventResultsReducer = createReducer(start, (builder) =>
  builder.addCase(SetSortByEventWorkoutsTableColumn, (state, { payload: { tab, column, isAscending } }) => {
    state[tab] = { column, isAscending }
  }),
)

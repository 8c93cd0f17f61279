import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { AddWorkouts } from '../workouts/workoutsOperations'
import { DeleteCalendarEntry, UpdateEvent } from './calendarOperations'

const mayRemoveEvents = isAnyOf(DeleteCalendarEntry.fulfilled, UpdateEvent.fulfilled)

export const calendarListeners: Listeners = (listen) => {
  // Workouts of a deleted event stand by themselves.
  listen({
    predicate: mayRemoveEvents,
    effect({ payload }, { dispatch, getState }) {
      const gone = new Set<number | undefined>(payload.removedEntries)
      const workouts = Object.values(getState().workouts.workouts)
        .filter(({ calendarId }) => gone.has(calendarId))
        .map(({ calendarId, workoutSpecId, ...workout }) => workout)
      if (workouts.length > 0) dispatch(AddWorkouts({ workouts }))
    },
  })
}

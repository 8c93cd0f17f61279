import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { PlannedEvent, WorkoutSpecInfo } from '../calendar/calendarEntryInfo'
import { selectCalendarEntry, selectPlannedWorkout } from '../calendar/calendarSelectors'
import { takeStoredFiles } from '../files/filesOperations'
import { type EventForm, eventFrom } from './eventForm'
import { planFrom } from './workoutPlan'

/** The beginning of an event's form. */
export interface EventStart {
  readonly event: EventForm
  readonly plan?: WorkoutSpecInfo
  /** The stored event that is changed. */
  readonly before?: PlannedEvent
}

/** Whether an event is loaded, with the workout that is planned for it. */
export function isEventKnown(state: AppState, calendarId: number): boolean {
  const entry = selectCalendarEntry(state, calendarId)
  return Boolean(entry && (entry.workoutSpecId === undefined || selectPlannedWorkout(state, calendarId)))
}

/** A known event as it is edited. Its photos stand among the files, like those that are added to it. */
export const editEvent =
  (calendarId: number) =>
  (dispatch: AppDispatch, getState: () => AppState): EventStart | undefined => {
    const entry = selectCalendarEntry(getState(), calendarId)
    if (!entry || !isEventKnown(getState(), calendarId)) return undefined
    const spec = selectPlannedWorkout(getState(), calendarId)
    const event = eventFrom(entry, dispatch(takeStoredFiles(entry.media)))
    return { event, ...(spec && { plan: planFrom(spec) }), before: { entry, spec } }
  }

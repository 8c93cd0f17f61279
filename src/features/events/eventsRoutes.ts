import { panel } from '../../design/views/panel'
import { route } from '../../navigation'
import type { WorkoutSpecInfo } from '../calendar/calendarEntryInfo'

interface CreateEventArgs {
  /** The day of a new event; today unless given. */
  readonly dateTime?: number
  /** Edits this one. */
  readonly calendarEntryId?: number
  /** Begins a new event with what this one has. */
  readonly copiedEntryId?: number
}

/** Creates an event or changes one; true once it is saved. */
export const CreateEventRoute = route<CreateEventArgs, boolean>('CreateEventRoute', panel)

interface AssignWorkoutArgs {
  /** The event that gets the workout at once. Without it, the workout is only given back. */
  readonly calendarId?: number
  /** The workout that is planned so far. */
  readonly plan?: WorkoutSpecInfo
}

/** Plans a workout for an event. */
export const AssignWorkoutRoute = route<AssignWorkoutArgs, WorkoutSpecInfo>('AssignWorkoutRoute', panel)

export const CalendarEventRoute = route<{ calendarId: number; showWorkoutsTab?: boolean }>(
  'CalendarEventRoute',
  { path: '/events/:calendarId' },
)
export const CalendarEventResultsRoute = route<{ calendarId: number }>('CalendarEventResultsRoute', {
  path: '/events/:calendarId/results',
})

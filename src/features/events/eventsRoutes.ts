import { route } from '../../navigation'

export const CreateEventRoute = route<{ dateTime?: number; calendarEntryId?: number }>('CreateEventRoute', {
  page: () => import('./CreateEventPage'),
})
export const AssignWorkoutRoute = route<{ calendarId?: number; fromCreateEvent?: boolean }>(
  'AssignWorkoutRoute',
  {
    page: () => import('./AssignWorkoutPage'),
  },
)
export const CalendarEventRoute = route<{ calendarId: number; showWorkoutsTab?: boolean }>(
  'CalendarEventRoute',
  {
    page: () => import('./CalendarEventPage'),
  },
)
export const CalendarEventResultsRoute = route<{ calendarId: number }>('CalendarEventResultsRoute', {
  page: () => import('./CalendarEventResultsPage'),
})

export const eventsRoutes = [
  CreateEventRoute,
  AssignWorkoutRoute,
  CalendarEventRoute,
  CalendarEventResultsRoute,
]

import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { type AttendanceState, attendanceReducer } from './attendanceSlice'
import { eventsListeners } from './eventsListeners'
import * as routes from './eventsRoutes'
import { type EventResultsState, eventResultsReducer } from './results/eventResultsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly attendance: AttendanceState
    readonly eventResults: EventResultsState
  }
}

export const eventsFeature: Feature = {
  state: { attendance: attendanceReducer, eventResults: eventResultsReducer },
  listeners: eventsListeners,
  pages: pages(routes, {
    CreateEventRoute: () => import('./CreateEventPage'),
    AssignWorkoutRoute: () => import('./AssignWorkoutPage'),
    CalendarEventRoute: () => import('./CalendarEventPage'),
    CalendarEventResultsRoute: () => import('./CalendarEventResultsPage'),
  }),
}

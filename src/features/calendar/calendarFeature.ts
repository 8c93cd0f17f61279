import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createAvailabilitiesApi } from './availabilitiesApi'
import { type AvailabilitiesState, availabilitiesReducer } from './availabilitiesSlice'
import { createCalendarApi } from './calendarApi'
import { calendarListeners } from './calendarListeners'
import * as routes from './calendarRoutes'
import { type CalendarState, calendarReducer } from './calendarSlice'
import { eventSender, scheduleSender } from './eventSender'

declare module '../../store/state' {
  interface AppState {
    readonly availabilities: AvailabilitiesState
    readonly calendar: CalendarState
  }
  interface Services {
    readonly availabilities: ReturnType<typeof createAvailabilitiesApi>
    readonly calendar: ReturnType<typeof createCalendarApi>
  }
}

export const calendarFeature: Feature = {
  state: { availabilities: availabilitiesReducer, calendar: calendarReducer },
  services: { availabilities: createAvailabilitiesApi, calendar: createCalendarApi },
  senders: { event: eventSender, schedule: scheduleSender },
  listeners: calendarListeners,
  pages: pages(routes, {
    BuildScheduleRoute: () => import('./BuildSchedulePage'),
  }),
}

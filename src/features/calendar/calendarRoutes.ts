import { route } from '../../navigation'

/** Lets a coach describe the training week in their own words; the calendar is filled from it. */
export const BuildScheduleRoute = route('BuildScheduleRoute', { page: () => import('./BuildSchedulePage') })

export const calendarRoutes = [BuildScheduleRoute]

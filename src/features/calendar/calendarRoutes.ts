import { route } from '../../navigation'

/** Lets a coach describe the training week in their own words; the calendar is filled from it. Gives whether it was. */
export const BuildScheduleRoute = route<object, boolean>('BuildScheduleRoute')

import { allOf, type Loaded, useLoaded } from '../../store/useLoaded'
import { ListAvailability } from '../calendar/availabilitiesOperations'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { ListCalendarWorkoutResults } from '../workouts/workoutsOperations'

/** Keeps true who comes to an event, and what they logged for it. */
export function useParticipationLoaded(entry: CalendarEntry | undefined, withCheckIns = false): Loaded {
  const calendarId = entry?.id ?? 0
  return allOf(
    useLoaded(
      ListCalendarWorkoutResults,
      entry !== undefined && { calendarId, groupId: entry.groupId, withCheckIns },
    ),
    useLoaded(ListAvailability, entry !== undefined && { calendarId }),
  )
}

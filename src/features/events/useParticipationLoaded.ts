import { useAppSelector } from '../../store/hooks'
import { allOf, type Loaded, useLoaded } from '../../store/useLoaded'
import { ListAvailability } from '../calendar/availabilitiesOperations'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { noTeam } from '../groups/group'
import { useMembers } from '../users/useMembers'
import { usePeople } from '../users/usePeople'
import { namesIn } from '../workouts/workout'
import { ListCalendarWorkoutResults } from '../workouts/workoutsOperations'
import { selectCalendarResults } from '../workouts/workoutsSelectors'

/** Keeps true who comes to an event, and what they logged for it. */
export function useParticipationLoaded(entry: CalendarEntry | undefined): Loaded {
  const { id: calendarId = 0, groupId = noTeam } = entry ?? {}
  const isKnown = entry !== undefined
  const areMembersKnown = useMembers(groupId, isKnown)
  const logged = useAppSelector((state) => selectCalendarResults(state, calendarId)) ?? []
  // Until the members are there, one name is shown. Then only those are missing who have left since.
  usePeople(areMembersKnown ? namesIn(logged) : logged.slice(0, 1).map(({ uid }) => uid))
  return allOf(
    useLoaded(ListCalendarWorkoutResults, isKnown && { calendarId, groupId }),
    useLoaded(ListAvailability, isKnown && { calendarId }),
  )
}

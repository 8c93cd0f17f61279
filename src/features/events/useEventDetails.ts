import { useOnShow } from '../../navigation'
import { useAppDispatch, useAppStore } from '../../store/hooks'
import { ListAvailability } from '../calendar/availabilitiesOperations'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { ListGroupUsers } from '../users/usersOperations'
import { ListCalendarWorkoutResults } from '../workouts/workoutsOperations'

/**
 * Loads who comes to an event and what they logged for it, whenever its page is shown, and the members of its team, which
 * may be another one than is selected. Answers what loads it once more.
 */
export function useEventDetails(entry: Pick<CalendarEntry, 'id' | 'groupId'> | undefined): () => void {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const load = () => {
    if (!entry) return
    const { id: calendarId, groupId } = entry
    void dispatch(ListCalendarWorkoutResults({ calendarId, groupId }))
    void dispatch(ListAvailability({ calendarId }))
    if (!getState().groups.groupUsers[groupId]) void dispatch(ListGroupUsers({ groupId }))
  }
  useOnShow(load, entry?.id)
  return load
}

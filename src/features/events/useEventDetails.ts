import { useOnShow } from '../../navigation'
import { useAppDispatch } from '../../store/hooks'
import { ListAvailability } from '../calendar/availabilitiesOperations'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { ListCalendarWorkoutResults } from '../workouts/workoutsOperations'

/**
 * Loads who comes to an event and what they logged for it, whenever its page is shown. Answers what loads it once more.
 */
export function useEventDetails(
  entry: Pick<CalendarEntry, 'id' | 'groupId'> | undefined,
  withCheckIns = false,
): () => void {
  const dispatch = useAppDispatch()
  const load = () => {
    if (!entry) return
    const { id: calendarId, groupId } = entry
    void dispatch(ListCalendarWorkoutResults({ calendarId, groupId, withCheckIns }))
    void dispatch(ListAvailability({ calendarId }))
  }
  useOnShow(load, entry?.id)
  return load
}

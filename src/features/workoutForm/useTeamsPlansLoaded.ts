import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GetPaceManagement } from '../calendar/calendarOperations'
import { RefreshCalendarEvents } from '../calendar/scheduleOperations'

/** Loads what the team planned for today, and what the power of its athletes is measured against. */
export function useTeamsPlansLoaded() {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const ofTeam = groupId !== undefined && { groupId }
  useLoaded(GetPaceManagement, ofTeam)
  useLoaded(RefreshCalendarEvents, ofTeam)
}

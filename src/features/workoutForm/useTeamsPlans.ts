import { useEffect } from 'react'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { GetPaceManagement } from '../calendar/calendarOperations'
import { selectSchedule } from '../calendar/calendarSelectors'
import { RefreshCalendarEvents } from '../calendar/scheduleOperations'

/** Loads what the team planned for today, and what the power of its athletes is measured against. */
export function useTeamsPlans() {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  useEffect(() => {
    if (groupId === undefined) return
    void dispatch(GetPaceManagement({ groupId }))
    if (!selectSchedule(getState())) void dispatch(RefreshCalendarEvents({ groupId }))
  }, [dispatch, getState, groupId])
}

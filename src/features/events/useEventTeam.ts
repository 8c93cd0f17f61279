import { useEffect } from 'react'
import { useAppDispatch, useAppStore } from '../../store/hooks'
import { ListGroupUsers } from '../users/usersOperations'

/** Loads the members of an event's team, which may be another one than is selected. */
export function useEventTeam(groupId: number | undefined): void {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  useEffect(() => {
    if (groupId !== undefined && !getState().groups.groupUsers[groupId])
      void dispatch(ListGroupUsers({ groupId }))
  }, [dispatch, getState, groupId])
}

import { useAppSelector } from '../../store/hooks'
import { type Loaded, useLoaded } from '../../store/useLoaded'
import { ListGroupUsers } from './usersOperations'

/**
 * For whatever lists the members of one of the user's teams: loads them once it is there, or `isWanted`, unless they are
 * known: a large team has thousands. Returns whether they are. Whoever only names some people needs no more than
 * `usePeople`.
 */
export function useMembers(groupId: number, isWanted = true): boolean {
  useLoadedMembers(groupId, isWanted)
  return useAppSelector(({ groups }) => groups.groupUsers[groupId] !== undefined)
}

/** The same for what stands in their place until they are there. */
export function useLoadedMembers(groupId: number, isWanted = true): Loaded {
  const isMissing = useAppSelector(
    ({ groups }) => groups.activeUserGroups.includes(groupId) && !groups.groupUsers[groupId],
  )
  return useLoaded(ListGroupUsers, isWanted && isMissing && { groupId })
}

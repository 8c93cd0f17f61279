import { useOnShow } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { loadMembers } from './usersOperations'

/**
 * For whatever lists a team's members: loads them once it is there, or `isWanted`, unless they are known. Answers whether
 * they are. Whoever only names some people needs no more than `usePeople`.
 */
export function useMembers(groupId: number, isWanted = true): boolean {
  const dispatch = useAppDispatch()
  useOnShow(() => isWanted && dispatch(loadMembers(groupId)), `${groupId} ${isWanted}`)
  return useAppSelector(({ groups }) => groups.groupUsers[groupId] !== undefined)
}

import { shallowEqual } from 'react-redux'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import type { User } from './user'
import { ListUsers } from './usersOperations'

/**
 * Some people by their ids, such as those on the rows of a board that are in sight. Who isn't known yet is loaded, and
 * missing until then.
 */
export function usePeople(userIds: readonly number[]): readonly (User | undefined)[] {
  const people = useAppSelector(({ users }) => userIds.map((id) => users[id]), shallowEqual)
  const missing = userIds.filter((_, index) => !people[index])
  useLoaded(ListUsers, missing.length > 0 && { userIds: missing })
  return people
}

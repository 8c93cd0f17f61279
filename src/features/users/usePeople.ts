import { shallowEqual } from 'react-redux'
import { useOnShow } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import type { User } from './user'
import { ListUsers } from './usersOperations'

/**
 * Some people by their ids, such as those on the rows of a board that are in sight. Who isn't known yet is loaded, and
 * missing until then.
 */
export function usePeople(userIds: readonly number[]): readonly (User | undefined)[] {
  const dispatch = useAppDispatch()
  const people = useAppSelector(({ users }) => userIds.map((id) => users[id]), shallowEqual)
  const missing = userIds.filter((_, index) => !people[index]).join()
  useOnShow(() => {
    if (missing) void dispatch(ListUsers({ userIds: missing.split(',').map(Number) }))
  }, missing)
  return people
}

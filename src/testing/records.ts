import type { Squad } from '../features/squads/squad'
import { partialUser, type User } from '../features/users/user'

/** Example records for tests: a test names only the fields that it is about. */
export const aSquad = (fields: Partial<Squad> = {}): Squad => ({
  id: 1,
  groupId: 1,
  name: 'Novices',
  color: 'FFFFFF',
  uid: 1,
  lastModifiedByUid: 1,
  createdAt: 0,
  updatedAt: 0,
  ...fields,
})

export const aUser = (fields: Partial<User> = {}): User => ({
  ...partialUser({ uid: 'identity of Ann' }),
  id: 1,
  firstName: 'Ann',
  ...fields,
})

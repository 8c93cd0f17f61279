import { authListeners } from '../features/auth/authListeners'
import { filesListeners } from '../features/files/filesListeners'
import { groupsListeners } from '../features/groups/groupsListeners'
import { homeListeners } from '../features/home/homeListeners'
import { membershipsListeners } from '../features/memberships/membershipsListeners'
import { usersListeners } from '../features/users/usersListeners'
import type { Listeners } from '../store/listeners'

/** What features do when something happens elsewhere. */
export const listeners: readonly Listeners[] = [
  authListeners,
  filesListeners,
  groupsListeners,
  homeListeners,
  membershipsListeners,
  usersListeners,
]

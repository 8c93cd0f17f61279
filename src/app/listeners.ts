import { groupsListeners } from '../features/groups/groupsListeners'
import { membershipsListeners } from '../features/memberships/membershipsListeners'
import type { Listeners } from '../store/listeners'

/** What features do when something happens elsewhere. */
export const listeners: readonly Listeners[] = [groupsListeners, membershipsListeners]

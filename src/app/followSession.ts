import { InitializeApp } from '../features/auth/authOperations'
import { selectCurrentUser } from '../features/auth/authSelectors'
import { selectUserGroups } from '../features/groups/groupsSelectors'
import { isPartial } from '../features/users/user'
import type { Navigation } from '../navigation'
import type { GuestState } from '../store/state'
import type { AppStore, Guest } from '../store/types'

/** How far somebody has come: signed in, with an account, with a team. The first page asks for all of it. */
function progress(state: GuestState): number {
  const user = selectCurrentUser(state)
  if (!user) return 0
  if (isPartial(user)) return 1
  return selectUserGroups(state).length > 0 ? 3 : 2
}

export const knowsWhoIsThere = ({ pendingActions, failedActions }: GuestState): boolean =>
  !pendingActions[InitializeApp.typePrefix] && !failedActions[InitializeApp.typePrefix]

/**
 * Starts again at the first page once its guards would no longer let the user in: signed out, or without a team. And
 * once they would, where they refused because the network was away at the start.
 */
export function followSession(
  store: AppStore<Guest>,
  navigation: Pick<Navigation, 'start' | 'restart' | 'stack'>,
): void {
  let before = progress(store.getState())
  let wasKnown = knowsWhoIsThere(store.getState())
  store.subscribe(() => {
    const now = progress(store.getState())
    const isKnown = knowsWhoIsThere(store.getState())
    const hasFallen = now < before
    const isReady = navigation.stack.hasFailed && isKnown && !wasKnown
    before = now
    wasKnown = isKnown
    if (hasFallen) void navigation.restart()
    else if (isReady) void navigation.start()
  })
}

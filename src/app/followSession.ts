import { InitializeApp } from '../features/auth/authOperations'
import { progressOf } from '../features/home/guards'
import type { Navigation } from '../navigation'
import type { GuestState } from '../store/state'
import type { AppStore, Guest } from '../store/types'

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
  let before = progressOf(store.getState())
  let wasKnown = knowsWhoIsThere(store.getState())
  store.subscribe(() => {
    const now = progressOf(store.getState())
    const isKnown = knowsWhoIsThere(store.getState())
    const hasFallen = now < before
    const isReady = navigation.stack.hasFailed && isKnown && !wasKnown
    before = now
    wasKnown = isKnown
    if (hasFallen) void navigation.restart()
    else if (isReady) void navigation.start()
  })
}

import { InitializeApp } from '../features/auth/authOperations'
import { isSignedIn } from '../features/auth/authSelectors'
import { progressOf } from '../features/home/guards'
import type { Navigation } from '../navigation'
import type { GuestState } from '../store/state'
import type { AppStore, Guest } from '../store/types'

export const knowsWhoIsThere = ({ pendingActions, failedActions }: GuestState): boolean =>
  !pendingActions[InitializeApp.typePrefix] && !failedActions[InitializeApp.typePrefix]

/**
 * Starts again at the first page once its guards would no longer let the user in: signed out, or without a team. And
 * once they would, where they refused because the network was away at the start. Whoever has lost their last team while
 * they were writing finishes that first.
 */
export function followSession(
  store: AppStore<Guest>,
  navigation: Pick<Navigation, 'start' | 'restart' | 'stack'>,
): void {
  /** How far they are, or were before they fell back in the middle of writing. */
  let reached = progressOf(store.getState())
  let wasKnown = knowsWhoIsThere(store.getState())

  function follow() {
    const progress = progressOf(store.getState())
    const hasFallen = progress < reached
    const isWriting = isSignedIn(store) && navigation.stack.open.some(({ hasChanges }) => hasChanges)
    if (hasFallen && isWriting) return
    reached = progress
    if (hasFallen) void navigation.restart()
  }
  navigation.stack.watch(follow)

  store.subscribe(() => {
    const isKnown = knowsWhoIsThere(store.getState())
    const isReady = navigation.stack.hasFailed && isKnown && !wasKnown
    wasKnown = isKnown
    if (isReady && progressOf(store.getState()) >= reached) void navigation.start()
    else follow()
  })
}

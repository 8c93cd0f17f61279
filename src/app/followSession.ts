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
  let before = progressOf(store.getState())
  let wasKnown = knowsWhoIsThere(store.getState())
  /** How far they were when they fell back. */
  let fallenFrom: number | undefined

  function startAgain() {
    const isWriting = isSignedIn(store) && navigation.stack.open.some(({ hasChanges }) => hasChanges)
    if (fallenFrom === undefined || isWriting) return
    const isBack = progressOf(store.getState()) >= fallenFrom
    fallenFrom = undefined
    if (!isBack) void navigation.restart()
  }
  navigation.stack.watch(startAgain)

  store.subscribe(() => {
    const now = progressOf(store.getState())
    const isKnown = knowsWhoIsThere(store.getState())
    if (now < before) fallenFrom ??= before
    const isReady = navigation.stack.hasFailed && isKnown && !wasKnown
    before = now
    wasKnown = isKnown
    if (fallenFrom !== undefined) startAgain()
    else if (isReady) void navigation.start()
  })
}

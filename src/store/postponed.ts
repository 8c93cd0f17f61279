import type { AppState } from './state'
import type { AppDispatch, StoreExtra } from './types'

/** Loads what is still missing because the gateway couldn't be reached. */
export const loadPostponed =
  () =>
  (_: AppDispatch, getState: () => AppState, { postponed }: StoreExtra): void => {
    const { failedActions } = getState()
    const missing = [...postponed].filter(([key]) => failedActions[key])
    postponed.clear()
    for (const [, load] of missing) load()
  }

import type { GuestState } from './state'
import type { AppDispatch, Guest, StoreExtra } from './types'

/** Loads what is still missing because the gateway couldn't be reached, or only so many of it. */
export const loadPostponed =
  (most = Infinity) =>
  (_: AppDispatch<Guest>, getState: () => GuestState, { postponed }: StoreExtra<Guest>): void => {
    const { failedActions } = getState()
    const missing = [...postponed].filter(([key]) => failedActions[key])
    for (const [key, load] of missing.slice(0, most)) {
      // What fails again goes behind the others.
      postponed.delete(key)
      load()
    }
  }

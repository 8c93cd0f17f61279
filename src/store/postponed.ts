import type { GuestState } from './state'
import type { AppDispatch, Guest, StoreExtra } from './types'

/** Loads what is still missing because the gateway couldn't be reached. */
export const loadPostponed =
  () =>
  (_: AppDispatch<Guest>, getState: () => GuestState, { postponed }: StoreExtra<Guest>): void => {
    const { failedActions } = getState()
    const missing = [...postponed].filter(([key]) => failedActions[key])
    postponed.clear()
    for (const [, load] of missing) load()
  }

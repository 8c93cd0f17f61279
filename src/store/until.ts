import type { Store } from '@reduxjs/toolkit'
import type { AppState } from './state'

/** Waits until the state is as wanted: at once if it is already. Ends with the signal. */
export function until(
  store: Pick<Store<AppState>, 'getState' | 'subscribe'>,
  isWanted: (state: AppState) => boolean,
  signal?: AbortSignal,
): Promise<void> {
  return new Promise((resolve, reject) => {
    const check = () => {
      if (!isWanted(store.getState())) return
      unsubscribe()
      resolve()
    }
    const unsubscribe = store.subscribe(check)
    signal?.addEventListener('abort', () => {
      unsubscribe()
      reject(signal.reason)
    })
    check()
  })
}

import { addListener } from '@reduxjs/toolkit'
import type { AppState } from './state'
import type { AppStore } from './types'

/** Waits until the state is as wanted: at once if it is already. Ends with the signal. */
export function until(
  { getState, dispatch }: Pick<AppStore, 'getState' | 'dispatch'>,
  isWanted: (state: AppState) => boolean,
  signal?: AbortSignal,
): Promise<void> {
  return new Promise((resolve, reject) => {
    if (isWanted(getState())) return resolve()
    const stop = dispatch(
      addListener({
        predicate: (_, state) => isWanted(state as AppState),
        effect() {
          stop()
          resolve()
        },
      }),
    ) as unknown as () => void
    signal?.addEventListener('abort', () => {
      stop()
      reject(signal.reason)
    })
  })
}

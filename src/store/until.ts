import { addListener } from '@reduxjs/toolkit'
import type { GuestState } from './state'
import type { AppStore, Guest } from './types'

/** Waits until the state is as wanted: at once if it is already. Ends with the signal. */
export function until(
  { getState, dispatch }: Pick<AppStore<Guest>, 'getState' | 'dispatch'>,
  isWanted: (state: GuestState) => boolean,
  signal?: AbortSignal,
): Promise<void> {
  return new Promise((resolve, reject) => {
    if (isWanted(getState())) return resolve()
    const stop = dispatch(
      addListener({
        predicate: (_, state) => isWanted(state as GuestState),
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

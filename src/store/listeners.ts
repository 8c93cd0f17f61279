import { createListenerMiddleware, type TypedStartListening } from '@reduxjs/toolkit'
import type { AppState } from '../app/state'
import type { AppDispatch, StoreExtra } from './types'

/** How a feature says what it does when something happens elsewhere. */
export type Listen = TypedStartListening<AppState, AppDispatch, StoreExtra>

export type Listeners = (listen: Listen) => void

export function createListeners(
  extra: StoreExtra,
  features: readonly Listeners[],
  report: (error: unknown) => void,
) {
  const { middleware, startListening } = createListenerMiddleware<AppState, AppDispatch, StoreExtra>({
    extra,
    onError: report,
  })
  const add = (features: readonly Listeners[]) => {
    for (const listeners of features) listeners(startListening as Listen)
  }
  add(features)
  return { middleware, add }
}

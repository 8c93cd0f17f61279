import { createListenerMiddleware, type TypedStartListening } from '@reduxjs/toolkit'
import type { AppState } from './state'
import type { AppDispatch, StoreExtra } from './types'

/** How a feature says what it does when something happens elsewhere. */
export type Listen = TypedStartListening<AppState, AppDispatch, StoreExtra>

export type Listeners = (listen: Listen) => void

export function createListeners(extra: StoreExtra, report: (error: unknown) => void) {
  const { middleware, startListening } = createListenerMiddleware<AppState, AppDispatch, StoreExtra>({
    extra,
    onError: report,
  })
  return { middleware, add: (listeners: Listeners) => listeners(startListening as Listen) }
}

import type { Store, ThunkDispatch, UnknownAction } from '@reduxjs/toolkit'
import type { Failures } from './failures'
import type { Running } from './running'
import type { AppState, Services } from './state'

/** What operations and listeners find beside the state. */
export interface StoreExtra {
  readonly services: Services
  readonly running: Running
  readonly failures: Failures
  /** Loads that didn't reach the gateway, by the key under which they are pending. */
  readonly postponed: Map<string, () => void>
  /** When each load was last asked or answered, as long as nothing has changed since it was asked. */
  readonly asked: Map<string, number>
}

export type AppDispatch = ThunkDispatch<AppState, StoreExtra, UnknownAction>

export interface AppStore extends Store<AppState> {
  readonly dispatch: AppDispatch
}

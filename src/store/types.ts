import type { ThunkDispatch, UnknownAction } from '@reduxjs/toolkit'
import type { Services } from '../app/services'
import type { AppState } from '../app/state'
import type { Failures } from './failures'
import type { Running } from './running'

/** What operations and listeners find beside the state. */
export interface StoreExtra {
  readonly services: Services
  readonly running: Running
  readonly failures: Failures
}

export type AppDispatch = ThunkDispatch<AppState, StoreExtra, UnknownAction>

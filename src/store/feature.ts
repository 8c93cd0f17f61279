import type { Reducer } from '@reduxjs/toolkit'
import type { Gateway } from '../gateway/gateway'
import type { Page } from '../navigation'
import type { Settings } from '../platform/settings'
import type { Listeners } from './listeners'
import type { AppState, Services } from './state'

/** A feature's card: all that it adds to the app. */
export interface Feature {
  /** What it remembers. */
  readonly state?: { readonly [Name in keyof AppState]?: Reducer<AppState[Name]> }
  /** Its ways to the gateway. */
  readonly services?: {
    readonly [Name in keyof Services]?: (gateway: Gateway, settings: Settings) => Services[Name]
  }
  /** What it does when something happens elsewhere. */
  readonly listeners?: Listeners
  /** What each of its routes opens. */
  readonly pages?: readonly Page[]
}

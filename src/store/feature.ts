import type { Reducer } from '@reduxjs/toolkit'
import type { Gateway } from '../gateway/gateway'
import type { Page } from '../navigation'
import type { Settings } from '../platform/settings'
import type { Listeners } from './listeners'
import type { Guest, Member } from './types'

/** A feature's card: all that it adds to the app. Features that guests use, too, have a `Feature<Guest>`. */
export interface Feature<Who extends Guest = Member> {
  /** Its slices of the state. */
  readonly state?: { readonly [Name in keyof Who['state']]?: Reducer<Who['state'][Name]> }
  /** Its ways to the gateway. */
  readonly services?: {
    readonly [Name in keyof Who['services']]?: (gateway: Gateway, settings: Settings) => Who['services'][Name]
  }
  /** What it does when something happens elsewhere. */
  readonly listeners?: Listeners<Who>
  /** What each of its routes opens. */
  readonly pages?: readonly Page[]
}

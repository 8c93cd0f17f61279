import type { Store, ThunkDispatch, UnknownAction } from '@reduxjs/toolkit'
import type { Failures } from './failures'
import type { Running } from './running'
import type { AppState, GuestServices, GuestState, Services } from './state'

/** What is there for somebody who may not be signed in. Code that runs so early is typed with it: `AppStore<Guest>`. */
export interface Guest {
  readonly state: GuestState
  readonly services: GuestServices
}

/** What is there for somebody who is signed in. */
export interface Member extends Guest {
  readonly state: AppState
  readonly services: Services
}

/** What operations and listeners find beside the state. */
export interface StoreExtra<Who extends Guest = Member> {
  readonly services: Who['services']
  readonly running: Running
  readonly failures: Failures
  /** Loads that didn't reach the gateway, by the key under which they are pending. */
  readonly postponed: Map<string, () => void>
  /** Until when each load needn't be asked again, as long as nothing has changed since it was asked. */
  readonly asked: Map<string, number>
  /** While the first page is on its way to the screen: answers would hold it up, so operations wait for it. */
  firstPaint: Promise<void> | undefined
}

export type AppDispatch<Who extends Guest = Member> = ThunkDispatch<
  Who['state'],
  StoreExtra<Who>,
  UnknownAction
>

export interface AppStore<Who extends Guest = Member> extends Store<Who['state']> {
  readonly dispatch: AppDispatch<Who>
}

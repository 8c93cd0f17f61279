import type { Platform } from '../platform'
import type { IdentityService } from '../platform/identity/identity'
import type { FileStorage } from '../platform/storage/fileStorage'
import type { FailedActions, PendingActions } from './pending'

/** The state from the app's start on. Features that guests use, too, declare their slices here, in their cards. */
export interface GuestState {
  readonly pendingActions: PendingActions
  readonly failedActions: FailedActions
  readonly isConnected: boolean
}

/** The state once somebody is signed in. All other features declare their slices here. */
export interface AppState extends GuestState {}

/** The phone, and the services outside that are no part of the gateway. */
export interface PhoneServices extends Platform {
  readonly identity: IdentityService
  readonly storage: FileStorage
}

/** What operations call, from the app's start on. Features declare their ways to the gateway like their slices. */
export interface GuestServices extends PhoneServices {
  /** Fetches the features that only people with an account use, once, and adds them to the running app. */
  readonly loadMemberFeatures: () => Promise<void>
}

/** What operations call once somebody is signed in. */
export interface Services extends GuestServices {}

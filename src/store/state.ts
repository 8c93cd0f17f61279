import type { Platform } from '../platform'
import type { IdentityService } from '../platform/identity/identity'
import type { FileStorage } from '../platform/storage/fileStorage'
import type { FailedActions, PendingActions } from './pending'

/** What the app remembers from its start. The features that guests use declare their slices here, in their cards. */
export interface GuestState {
  readonly pendingActions: PendingActions
  readonly failedActions: FailedActions
  readonly isConnected: boolean
}

/** What it remembers besides once somebody is signed in. All other features declare their slices here. */
export interface AppState extends GuestState {}

/** The phone, and the services outside that are no part of the gateway. */
export interface PhoneServices extends Platform {
  readonly identity: IdentityService
  readonly storage: FileStorage
}

/** What operations call: the phone, and the ways to the gateway that features declare in their cards, as above. */
export interface GuestServices extends PhoneServices {
  /** Fetches the features that only people with an account use, once, and adds them to the running app. */
  readonly loadMemberFeatures: () => Promise<void>
}

export interface Services extends GuestServices {}

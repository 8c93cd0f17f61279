import type { Platform } from '../platform'
import type { IdentityService } from '../platform/identity/identity'
import type { FileStorage } from '../platform/storage/fileStorage'
import type { FailedActions, PendingActions } from './pending'

/** All that the app remembers while it runs. Each feature declares its own slices, in its card. */
export interface AppState {
  readonly pendingActions: PendingActions
  readonly failedActions: FailedActions
  readonly isConnected: boolean
}

/** The phone, and the services outside that are no part of the gateway. */
export interface PhoneServices extends Platform {
  readonly identity: IdentityService
  readonly storage: FileStorage
}

/** What operations call. Each feature declares its own ways to the gateway, in its card. */
export interface Services extends PhoneServices {
  /** Fetches the features that only people with an account use, once, and adds them to the running app. */
  readonly loadMemberFeatures: () => Promise<void>
}

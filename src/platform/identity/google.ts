import { HalvexAuthException } from '../../lib/failure'
import { isPhone } from '../device'
import type { Settings } from '../settings'

/** What proves to the identity service that somebody has a Google account. */
export interface GoogleCredential {
  readonly idToken: string
  readonly accessToken?: string
}

/** Lets the user choose one of their Google accounts; nothing when they call it off. */
export type AskForGoogleCredential = () => Promise<GoogleCredential | undefined>

/** The way to ask that this device has: the phone's own, or the demo's accounts on the local back end. */
export function askForGoogleCredential(settings: Settings): AskForGoogleCredential {
  return async () => {
    if (settings.local) {
      const { chooseDemoAccount } = await import('./demoAccounts')
      return chooseDemoAccount(settings.gateway)
    }
    if (!isPhone()) throw new HalvexAuthException('Google sign-in works in the phone app.', 'unknown')
    const { askPhoneForGoogleCredential } = await import('./phoneGoogle')
    return askPhoneForGoogleCredential()
  }
}

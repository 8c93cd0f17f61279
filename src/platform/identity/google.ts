import { HalvexAuthException } from '../../lib/failure'
import { isPhone } from '../device'
import type { Settings } from '../settings'
import type { AskForGoogleCredential } from './googleCredential'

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

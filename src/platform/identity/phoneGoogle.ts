import { registerPlugin } from '@capacitor/core'
import type { FirebaseAuthenticationPlugin } from '@capacitor-firebase/authentication'
import { HalvexAuthException } from '../../lib/failure'
import type { AskForGoogleCredential } from './googleCredential'

// The plugin's package brings its own version for browsers, which would keep 7 KB of `firebase/auth` in the first
// screen's code. Only its native side is wanted.
const phone = registerPlugin<FirebaseAuthenticationPlugin>('FirebaseAuthentication')

/** Google refuses web views, so the phone shows its own accounts. */
export const askPhoneForGoogleCredential: AskForGoogleCredential = async () => {
  try {
    const { credential } = await phone.signInWithGoogle({ skipNativeAuth: true })
    if (credential?.idToken) return { idToken: credential.idToken, accessToken: credential.accessToken }
  } catch (error) {
    // The phone has no code for it, only words: "activity is cancelled by the user".
    if (/cancel/i.test(String(error))) return undefined
    throw Object.assign(new HalvexAuthException('Google sign-in failed. Please try again.', 'unknown'), {
      cause: error,
    })
  }
  throw new HalvexAuthException('Google sign-in failed. Please try again.', 'unknown')
}

import { HalvexAuthException, type HalvexExceptionCode } from '../../lib/failure'
import { unreachableText } from '../../lib/unreachable'

type Refusal = readonly [message: string, code: HalvexExceptionCode]
export type Refusals = Readonly<Record<string, Refusal>>

/** What the identity service refuses, by its own codes, in words for the user. */
const refusals: Refusals = {
  'email-already-in-use': [
    'This email is already in use with Halvex. Please try another email or return to the login screen',
    'emailAlreadyUsed',
  ],
  'invalid-credential': ['The email or the password is wrong.', 'unknown'],
  'invalid-email': ['This email address is not valid.', 'invalidEmail'],
  'network-request-failed': [unreachableText, 'unknown'],
  'requires-recent-login': ['Please log in again to confirm that it is you.', 'unknown'],
  'too-many-requests': ['There were too many attempts. Please try again later.', 'unknown'],
  'user-disabled': ['This account has been disabled.', 'unknown'],
  'user-not-found': ["The provided email doesn't have any sign-in method", 'invalidEmail'],
  'user-token-expired': ['You have been signed out. Please log in again.', 'unknown'],
  'weak-password': ['The password needs at least 6 characters.', 'unknown'],
  'wrong-password': ['The password is wrong. If you forgot it, you can reset it.', 'unknown'],
}

/** The service's name for what went wrong, without its family: `'wrong-password'`. */
export function codeOf(error: unknown): string | undefined {
  const { code } = Object(error) as { code?: unknown }
  return typeof code === 'string' && code.startsWith('auth/') ? code.slice(5) : undefined
}

/** Waits for the identity service, and tells its refusals in the app's words; `own` has those of this one request. */
export async function answered<Result>(request: Promise<Result>, own: Refusals = {}): Promise<Result> {
  try {
    return await request
  } catch (error) {
    const code = codeOf(error)
    if (!code) throw error
    const [message, ownCode] = own[code] ?? refusals[code] ?? ['Something went wrong', 'unknown']
    throw Object.assign(new HalvexAuthException(message, ownCode), { cause: error })
  }
}

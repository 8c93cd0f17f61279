/*
 * Puts Firebase Authentication behind the app's `IdentityService`, turning its users into
 * `IdentityUser` and its error codes into sentences. The library is made on first need and then
 * kept. Until it has started, `current` and an unforced `getToken` answer from the record that it
 * left on the device; afterwards they ask the library. Calls that act on an account wait for the
 * start through `signedIn`, and `signOut` also waits for starts in other windows.
 */
import {
  type Auth,
  browserLocalPersistence,
  connectAuthEmulator,
  createUserWithEmailAndPassword,
  deleteUser,
  EmailAuthProvider,
  GoogleAuthProvider,
  indexedDBLocalPersistence,
  initializeAuth,
  onIdTokenChanged,
  reauthenticateWithCredential,
  sendPasswordResetEmail,
  signInWithCredential,
  signInWithEmailAndPassword,
  signOut,
  type User,
  updateEmail,
  verifyBeforeUpdateEmail,
} from 'firebase/auth'
import { HalvexAuthException } from '../../lib/failure'
import { unreachable } from '../../lib/unreachable'
import { firebaseApp } from '../firebase'
import type { Settings } from '../settings'
import type { AskForGoogleCredential } from './googleCredential'
import type { GivenNames, IdentityService } from './identity'
import { answered, codeOf, type Refusals } from './refusals'
import { rememberedToken, rememberedUser, toIdentityUser } from './rememberedUser'
import { allStarted, holdSignOuts } from './startingWindows'

/** A call of the gateway waits for its token no longer than this. */
const patience = 10_000

/**
 * Laid over the general refusals while an address is changed: the codes stay the same, the
 * sentences differ.
 */
const emailChange: Refusals = {
  'email-already-in-use': ['Something went wrong', 'emailAlreadyUsed'],
  'invalid-email': ['Something went wrong', 'invalidEmail'],
}

/** Who is signed in, as Firebase Authentication knows it, or the local back end in its place. */
export function createFirebaseIdentity(
  settings: Settings,
  askForGoogleCredential: AskForGoogleCredential,
): IdentityService {
  let made: Auth | undefined
  // Turns true once the library has settled who is signed in, and never goes back.
  let isReady = false
  /** Made when it is first needed: at most starts the page is drawn before that. */
  function auth(): Auth {
    if (made) return made
    // Without the library's own Google window, which needs scripts from outside and half as much code again.
    made = initializeAuth(firebaseApp(settings), {
      persistence: [browserLocalPersistence, indexedDBLocalPersistence],
    })
    // Has to come before the library's first request, since Firebase refuses to switch servers
    // after that.
    if (settings.local) connectAuthEmulator(made, settings.gateway, { disableWarnings: true })
    const start = made.authStateReady()
    void start.then(() => {
      isReady = true
    })
    // Holds a shared lock until the start is over, which `allStarted` waits for before a sign-out.
    holdSignOuts(start)
    return made
  }

  // Without the wait, a call right after the launch would find no `currentUser` although somebody
  // is signed in.
  async function signedIn(): Promise<User> {
    await auth().authStateReady()
    const { currentUser } = auth()
    if (!currentUser) throw new HalvexAuthException('Nobody is signed in', 'accountNotFound')
    return currentUser
  }
  async function askGoogle() {
    const credential = await askForGoogleCredential()
    if (!credential) throw new HalvexAuthException('User canceled the sign-in flow', 'canceled')
    return GoogleAuthProvider.credential(credential.idToken, credential.accessToken)
  }
  // A remembered token is returned without making the library. One that ends in 50 seconds isn't
  // remembered, as it needs more than 60, so the call then waits for the library.
  async function readToken(refresh?: boolean) {
    const remembered = isReady || refresh ? undefined : rememberedToken()
    if (remembered) return remembered
    await auth().authStateReady()
    return auth().currentUser?.getIdToken(refresh)
  }

  return {
    listen: (onUser) => onIdTokenChanged(auth(), (user) => onUser(user ? toIdentityUser(user) : undefined)),

    // Builds a new object at each reading, so compare people by `uid` and not by reference.
    get current() {
      if (!isReady) return rememberedUser()
      const { currentUser } = auth()
      return currentUser ? toIdentityUser(currentUser) : undefined
    },

    async getToken(refresh) {
      let timer: ReturnType<typeof setTimeout> | undefined
      // Loses the race when the token comes in time. When it wins, `readToken` runs on, but its
      // result is dropped.
      const tooLate = new Promise<never>((_, reject) => {
        timer = setTimeout(() => reject(unreachable()), patience)
      })
      try {
        return await Promise.race([readToken(refresh), tooLate])
      } catch (error) {
        // A lost connection gets the same error as a timeout. `answered` translates other Firebase
        // codes and lets errors without one through unchanged.
        if (codeOf(error) === 'network-request-failed') throw unreachable()
        return await answered(Promise.reject(error))
      } finally {
        // Otherwise the timer would stay pending for up to ten seconds after the answer.
        clearTimeout(timer)
      }
    },

    async signUp(email, password) {
      await answered(createUserWithEmailAndPassword(auth(), email, password))
    },

    async signIn(email, password) {
      await answered(signInWithEmailAndPassword(auth(), email, password))
    },

    async signInWithGoogle() {
      // The prompt is an argument, so it is over before `answered` begins, and a cancellation
      // reaches the caller as it is.
      const { user } = await answered(signInWithCredential(auth(), await askGoogle()))
      return splitName(user.displayName)
    },

    async reauthenticate(email, password) {
      const credential = EmailAuthProvider.credential(email, password)
      await answered(reauthenticateWithCredential(await signedIn(), credential), {
        'user-mismatch': ["Account doesn't exist", 'accountNotFound'],
      })
    },

    async reauthenticateWithGoogle() {
      await answered(reauthenticateWithCredential(await signedIn(), await askGoogle()), {
        'user-mismatch': ['Please choose the Google account that you are signed in with.', 'accountNotFound'],
      })
    },

    sendPasswordResetEmail: (email) => answered(sendPasswordResetEmail(auth(), email)),

    async updateEmail(newEmail) {
      // Outside the `try`, so that having nobody signed in isn't taken for a refused change.
      const user = await signedIn()
      try {
        await updateEmail(user, newEmail)
        return 'changed'
      } catch (error) {
        // Projects that protect addresses change one only from a mail that was sent to it.
        const request =
          codeOf(error) === 'operation-not-allowed'
            ? verifyBeforeUpdateEmail(user, newEmail)
            : Promise.reject(error)
        // Any other refusal was wrapped in a rejected promise, so it throws here in the app's
        // words; `mailSent` is reached only when the mail was accepted.
        await answered(request, emailChange)
        return 'mailSent'
      }
    },

    async deleteAccount() {
      await answered(deleteUser(await signedIn()))
    },

    async signOut() {
      await allStarted()
      await answered(signOut(auth()))
    },
  }
}

/** The first and the last word of a name; a single word is a given name. */
function splitName(name: string | null): GivenNames {
  // 'Ann van Lee' splits into three words and gives Ann and Lee, without the middle one. An
  // account without a name gives neither field.
  if (!name) return {}
  const words = name.split(' ')
  return { givenName: words[0], familyName: words.length > 1 ? words.at(-1) : undefined }
}

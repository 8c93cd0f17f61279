/** A person as the identity service knows them; whether they have a user on the gateway is another matter. */
export interface IdentityUser {
  readonly uid: string
  readonly email?: string
  readonly displayName?: string
  readonly photoUrl?: string
  readonly isAnonymous: boolean
  /** How they can sign in: `'password'`, `'google.com'`, `'apple.com'`. */
  readonly providers: readonly string[]
}

/** What an account at an outside provider says of its owner's name. */
export interface GivenNames {
  readonly givenName?: string
  readonly familyName?: string
}

/**
 * Whether the address is changed, or a mail was sent to the new one, whose link changes it. After the link the person
 * is signed out, and logs in with the new address.
 */
type EmailChange = 'changed' | 'mailSent'

export interface IdentityService {
  /** Tells who is signed in, at once when that is known, then at every change and every new token. */
  listen(onUser: (user: IdentityUser | undefined) => void): () => void
  /** Who is signed in. Right after a start it is whoever was so on this device, until the network answers. */
  readonly current: IdentityUser | undefined
  /** The ID token of whoever is signed in; a fresh one from the service when `refresh` is set. */
  getToken(refresh?: boolean): Promise<string | undefined>
  signUp(email: string, password: string): Promise<void>
  signIn(email: string, password: string): Promise<void>
  signInWithGoogle(): Promise<GivenNames>
  /** Both ways to reauthenticate prove again who is signed in, before something that can't be undone. */
  reauthenticate(email: string, password: string): Promise<void>
  reauthenticateWithGoogle(): Promise<void>
  sendPasswordResetEmail(email: string): Promise<void>
  updateEmail(newEmail: string): Promise<EmailChange>
  deleteAccount(): Promise<void>
  signOut(): Promise<void>
}

import type { Tokens } from '../../backend/identity/tokens'
import { HalvexAuthException } from '../lib/failure'
import type { IdentityService, IdentityUser } from '../platform/identity/identity'

interface Account extends IdentityUser {
  readonly password?: string
}

/** An identity service in memory, whose tokens the test's back end takes. */
export interface TestIdentity extends IdentityService {
  /** Signs somebody in or out without the app having asked for it: in another window, say. */
  become(uid: string | undefined): void
  /** The addresses that mails went to. */
  readonly mails: readonly string[]
}

export function createTestIdentity(tokens: Tokens): TestIdentity {
  const accounts = new Map<string, Account>()
  const listeners = new Set<(user: IdentityUser | undefined) => void>()
  const mails: string[] = []
  let current: Account | undefined

  function signIn(account: Account | undefined) {
    if (account) accounts.set(account.uid, account)
    current = account
    for (const listener of listeners) listener(current)
  }
  const withEmail = (email: string) => [...accounts.values()].find((account) => account.email === email)
  function signedIn(): Account {
    if (!current) throw new HalvexAuthException('Nobody is signed in', 'accountNotFound')
    return current
  }

  return {
    mails,
    become: (uid) =>
      signIn(
        uid === undefined ? undefined : (accounts.get(uid) ?? { uid, isAnonymous: false, providers: [] }),
      ),
    listen(onUser) {
      listeners.add(onUser)
      onUser(current)
      return () => listeners.delete(onUser)
    },
    get current() {
      return current
    },
    async getToken(refresh) {
      if (refresh) for (const listener of listeners) listener(current)
      return current && tokens.sign({ sub: current.uid, email: current.email })
    },
    async signUp(email, password) {
      if (withEmail(email)) throw new HalvexAuthException('This email is already in use', 'emailAlreadyUsed')
      signIn({ uid: `identity of ${email}`, email, password, isAnonymous: false, providers: ['password'] })
    },
    async signIn(email, password) {
      const account = withEmail(email)
      if (account?.password !== password) throw new HalvexAuthException('The password is wrong', 'unknown')
      signIn(account)
    },
    async signInWithGoogle() {
      const account = { uid: 'google', email: 'gina@google.test', displayName: 'Gina Maria Rossi' }
      signIn({ ...account, isAnonymous: false, providers: ['google.com'] })
      return { givenName: 'Gina', familyName: 'Rossi' }
    },
    async reauthenticate(_, password) {
      if (signedIn().password !== password) throw new HalvexAuthException('The password is wrong', 'unknown')
    },
    async reauthenticateWithGoogle() {
      signedIn()
    },
    async sendPasswordResetEmail(email) {
      mails.push(email)
    },
    async updateEmail(email) {
      signIn({ ...signedIn(), email })
      return 'changed'
    },
    async deleteAccount() {
      accounts.delete(signedIn().uid)
      signIn(undefined)
    },
    signOut: async () => signIn(undefined),
  }
}

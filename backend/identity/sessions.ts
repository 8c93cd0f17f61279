import { createHash, randomBytes } from 'node:crypto'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { type Account, type Accounts, refusal } from './accounts'
import { lifetime, type Session, sessionsIn } from './tokens'

/** The most devices of one person: nobody signs out on one that is lost, or was only borrowed. */
const mostDevices = 100

/** Changes of an account need a sign-in that is at most this old. */
const recent = 5 * 60 * 1000

const hashOf = (token: string) => createHash('sha256').update(token).digest('base64url')

/** Who is signed in where. A device renews its ID token with a refresh token, of which only the hash is kept. */
export function createSessions({ data, tables, tokens, events }: Backend, accounts: Accounts) {
  const sessions = sessionsIn(data)

  const idToken = (account: Account, { id, provider, authTime }: Session) =>
    tokens.sign({
      sub: account.uid,
      user_id: account.uid,
      sid: id,
      email: account.email,
      email_verified: account.emailVerified,
      name: account.displayName,
      picture: account.photoUrl,
      auth_time: authTime,
      firebase: { sign_in_provider: provider },
      // The library tells its listeners of a new token only when it differs from the last.
      jti: randomBytes(9).toString('base64url'),
    })

  return {
    start(account: Account, provider: Session['provider']) {
      const refreshToken = randomBytes(32).toString('base64url')
      const session = {
        id: hashOf(refreshToken),
        uid: account.uid,
        provider,
        authTime: Math.floor(now() / 1000),
      }
      sessions.put(session.id, session)
      const [oldest, ...others] = [...sessions.by('uid', account.uid)].sort(
        (one, other) => one.authTime - other.authTime,
      )
      if (oldest && others.length >= mostDevices) sessions.delete(oldest.id)
      return {
        localId: account.uid,
        idToken: idToken(account, session),
        refreshToken,
        expiresIn: String(lifetime),
      }
    },

    refresh(refreshToken: string) {
      const session = sessions.get(hashOf(refreshToken))
      const account = session && accounts.get(session.uid)
      if (!account) throw refusal('TOKEN_EXPIRED')
      return {
        access_token: idToken(account, session),
        refresh_token: refreshToken,
        expires_in: String(lifetime),
      }
    },

    /** The account an ID token speaks for. */
    accountOf(token: string, { recently = false } = {}): Account {
      const identity = tokens.verify(token)
      if (!identity) throw refusal('INVALID_ID_TOKEN')
      const account = accounts.get(identity.firebaseUid)
      if (!account) throw refusal('USER_NOT_FOUND')
      if (recently && (identity.authTime ?? 0) + recent < now())
        throw refusal('CREDENTIAL_TOO_OLD_LOGIN_AGAIN')
      return account
    },

    /** Signs somebody out everywhere, at once. A device that isn't theirs any more gets no pushes either. */
    endAll(uid: string) {
      data.transaction(() => {
        for (const { id } of sessions.by('uid', uid)) sessions.delete(id)
        for (const user of tables.users.by('firebaseUid', uid))
          for (const { id = 0 } of tables.notificationTokens.by('uid', user.uid))
            tables.notificationTokens.delete(id)
      })
      events.end(uid)
    },
  }
}

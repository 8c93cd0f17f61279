import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { isEmailAddress } from '../../src/lib/emails'
import { now } from '../../src/lib/now'
import { minute } from '../../src/lib/spans'
import { FewAtOnce } from '../../src/lib/taskQueue'
import type { Backend } from '../backend'
import { HttpError } from '../http'

export interface Account {
  readonly uid: string
  readonly email: string
  readonly emailVerified: boolean
  readonly displayName?: string
  readonly photoUrl?: string
  /** Absent for people who only come with Google. */
  readonly password?: Password | undefined
  /** Their id at Google, once they came from there. */
  readonly googleId?: string
  readonly createdAt: number
}

interface Password {
  readonly salt: string
  readonly hash: string
}

interface NewAccount {
  readonly email: string
  readonly password?: string
  readonly displayName?: string
  readonly photoUrl?: string
}

/** What Google says of one of its accounts. */
interface GoogleAccount {
  readonly id: string
  readonly email: string
  readonly displayName?: string
  readonly photoUrl?: string
}

export type Accounts = ReturnType<typeof createAccounts>

/** A refusal in the identity service's own words: the client library knows them, and gives each its error code. */
export const refusal = (code: string) => new HttpError(400, code)

/** Addresses that end so have no mailbox, and nobody to take them from: the demo's. */
const isConfirmed = ({ emailVerified, email }: Account) => emailVerified || email.endsWith('.test')

const guessing = { count: 10, time: minute }

/** The people the identity service knows, whether or not they have a user on the gateway. */
export function createAccounts({ data }: Pick<Backend, 'data'>) {
  const table = data.values<Account>('accounts')
  /** When passwords were typed for an account, until one was right. */
  const guesses = new Map<string, readonly number[]>()

  const findByEmail = (email: string) => {
    const address = email.toLowerCase()
    return table.all().find((account) => account.email === address)
  }
  /** The address as it is kept; refuses one that is invalid or somebody else's. */
  function freeAddress(email: string, owner?: string) {
    if (!isEmailAddress(email)) throw refusal('INVALID_EMAIL')
    const other = findByEmail(email)
    if (other && other.uid !== owner) throw refusal('EMAIL_EXISTS')
    return email.toLowerCase()
  }
  function save(account: Account) {
    table.put(account.uid, account)
    return account
  }
  const create = (account: Omit<Account, 'uid' | 'createdAt'>) =>
    save({ ...account, uid: randomBytes(15).toString('base64url'), createdAt: now() })

  return {
    all: table.all,
    get: (uid: string) => table.get(uid),
    findByEmail,
    freeAddress,

    async add({ email, password, ...profile }: NewAccount): Promise<Account> {
      freeAddress(email)
      const hashed = password === undefined ? undefined : await hashPassword(password)
      // Asked again: somebody else may have taken the address meanwhile.
      return create({ ...profile, email: freeAddress(email), emailVerified: false, password: hashed })
    },

    /** Refuses whoever guesses: after some wrong passwords even the right one has to wait. */
    async hasPassword({ uid, password }: Account, typed: string): Promise<boolean> {
      if (!password) return false
      const since = now() - guessing.time
      const recent = (guesses.get(uid) ?? []).filter((time) => time > since)
      if (recent.length >= guessing.count) throw refusal('TOO_MANY_ATTEMPTS_TRY_LATER')
      guesses.set(uid, [...recent, now()])
      const hash = await derive(typed, password.salt)
      const isRight = timingSafeEqual(hash, Buffer.from(password.hash, 'base64'))
      if (isRight) guesses.delete(uid)
      return isRight
    },

    async setPassword(uid: string, typed: string): Promise<void> {
      const password = await hashPassword(typed)
      const account = table.get(uid)
      if (account) save({ ...account, password })
    },

    setEmail(account: Account, email: string, emailVerified: boolean): Account {
      return save({ ...account, email: freeAddress(email, account.uid), emailVerified })
    },

    /**
     * The account of somebody who comes with Google: theirs, the one with the same address, or a new one. Google knows
     * that the address is theirs. Whoever signed up with it before, and never confirmed it, may be somebody else.
     */
    findOrAddGoogle({ id, ...google }: GoogleAccount, mayAdd: boolean): Account {
      const known = table.all().find(({ googleId }) => googleId === id)
      const account = known ?? findByEmail(google.email)
      if (!account) {
        if (!mayAdd) throw refusal('EMAIL_NOT_FOUND')
        return create({ ...google, email: freeAddress(google.email), emailVerified: true, googleId: id })
      }
      return save({
        ...account,
        ...(!known && { emailVerified: true, password: isConfirmed(account) ? account.password : undefined }),
        googleId: id,
        displayName: account.displayName ?? google.displayName,
        photoUrl: account.photoUrl ?? google.photoUrl,
      })
    },

    delete: (uid: string) => table.delete(uid),
  }
}

/** Passwords take long on purpose, on one of the four threads that also read and write files. */
const hashing = new FewAtOnce(2)

async function derive(password: string, salt: string): Promise<Buffer> {
  let hash: Buffer = Buffer.alloc(0)
  await hashing.run(async () => {
    hash = await promisify<string, string, number, Buffer>(scrypt)(password.normalize(), salt, 32)
  })
  return hash
}

async function hashPassword(password: string): Promise<Password> {
  if (password.length < 6) throw refusal('WEAK_PASSWORD : Password should be at least 6 characters')
  const salt = randomBytes(16).toString('base64')
  return { salt, hash: (await derive(password, salt)).toString('base64') }
}

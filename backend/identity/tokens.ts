import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { now } from '../../src/lib/now'
import type { Data } from '../data/data'

/** Whom an ID token names: the person as the identity service knows them, with or without a user of ours. */
export interface Identity {
  readonly firebaseUid: string
  readonly email?: string
  /** When the person last proved who they are, in milliseconds; refreshed tokens keep it. */
  readonly authTime?: number
  /** When the token runs out, in milliseconds. */
  readonly expiresAt: number
}

export interface Tokens {
  /** An ID token in the form the identity service gives it: the claims are read by the client library. */
  sign(claims: Readonly<Record<string, unknown>> & { readonly sub: string }): string
  /** The identity behind a token of ours that hasn't run out, nor the session that it came from; else nothing. */
  verify(token: string): Identity | undefined
}

/** Where somebody is signed in. */
export interface Session {
  /** The hash of its refresh token. */
  readonly id: string
  readonly uid: string
  readonly provider: 'password' | 'google.com'
  /** When the person proved who they are, in seconds. */
  readonly authTime: number
}

export const sessionsIn = (data: Data) => data.values<Session, 'uid'>('sessions', ['uid'])

/** How long an ID token counts, in seconds. */
export const lifetime = 60 * 60
const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')

export function createTokens(data: Data): Tokens {
  const secrets = data.values<Uint8Array>('secrets')
  const sessions = sessionsIn(data)
  const secret = secrets.get('id tokens') ?? randomBytes(32)
  secrets.put('id tokens', secret)
  const signature = (text: string) => createHmac('sha256', secret).update(text).digest('base64url')

  return {
    sign(claims) {
      const iat = Math.floor(now() / 1000)
      const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({ iat, exp: iat + lifetime, ...claims })}`
      return `${text}.${signature(text)}`
    },
    verify(token) {
      const [header, payload, given] = token.split('.')
      if (!header || !payload || !given) return undefined
      const expected = Buffer.from(signature(`${header}.${payload}`))
      const actual = Buffer.from(given)
      if (expected.length !== actual.length || !timingSafeEqual(expected, actual)) return undefined
      const claims = JSON.parse(Buffer.from(payload, 'base64url').toString())
      const expiresAt = claims.exp * 1000
      if (expiresAt <= now() || (claims.sid && !sessions.get(claims.sid))) return undefined
      return {
        firebaseUid: claims.sub,
        email: claims.email,
        authTime: claims.auth_time && claims.auth_time * 1000,
        expiresAt,
      }
    },
  }
}

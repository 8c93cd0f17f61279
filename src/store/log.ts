import { isRejected, type Middleware } from '@reduxjs/toolkit'
import { now } from '../lib/now'

const secret =
  /^(password|newPassword|token|tokens|authToken|idToken|accessToken|refreshToken|oauthToken|oauthVerifier|authCode)$/

/** A copy without passwords and tokens, wherever they are; the mask tells nothing of the value. */
export function masked(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(masked)
  if (value === null || typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype)
    return value
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [
      name,
      secret.test(name) && field !== undefined && field !== null ? '********' : masked(field),
    ]),
  )
}

export type WriteLog = (entry: { time: string; action: string; details?: unknown; error?: unknown }) => void

/** Writes down every action: its time and name, what it was asked for, and its error. Results are left out: they are large. */
export const logActions =
  (write: WriteLog): Middleware =>
  () =>
  (next) =>
  (action) => {
    const { type, payload, meta } = action as { type: string; payload?: unknown; meta?: { arg?: unknown } }
    const details = meta && 'arg' in meta ? meta.arg : payload
    write({
      time: new Date(now()).toISOString(),
      action: type,
      ...(details !== undefined && { details: masked(details) }),
      ...(isRejected(action) && { error: masked(action.error) }),
    })
    return next(action)
  }

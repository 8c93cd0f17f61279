/** What went wrong, as the store keeps it and a screen shows it. */
export interface Failure {
  readonly message: string
  /** The gateway's status (`'notFound'`), or the app's own code; nothing for an error nobody foresaw. */
  readonly code?: string
}

/** Whether what was asked for isn't there any more, or not for this user: another try won't help. */
export const isGone = (failure: Failure | undefined): boolean =>
  failure?.code === 'notFound' || failure?.code === 'permissionDenied'

/** Whether there was no way to the gateway, or none for its answer: later there may be. */
export const isUnreachable = (failure: Failure): boolean =>
  failure.code === 'unavailable' || failure.code === 'deadlineExceeded'

/** What a form says of a failure: the gateway's reason where it refused, or else the form's own words. */
export const reasonOf = ({ code, message }: Failure, own: string): string =>
  code === undefined || withoutReason.includes(code) ? own : message

/** There was no way to the gateway, or it has a fault itself. */
const withoutReason = ['unavailable', 'deadlineExceeded', 'internal', 'unknown']

/** Signing in or up failed, or was called off. */
export class HalvexAuthException extends Error {
  constructor(
    message: string,
    readonly code: HalvexExceptionCode,
  ) {
    super(message)
  }
}

export type HalvexExceptionCode =
  'accountNotFound' | 'canceled' | 'emailAlreadyUsed' | 'invalidEmail' | 'unknown'

/** The gateway's answer lacks what the app needs to go on. */
export class HalvexException extends Error {
  constructor(
    message: string,
    readonly code: HalvexStatusCode,
  ) {
    super(message)
  }
}

type HalvexStatusCode = 'notFound'

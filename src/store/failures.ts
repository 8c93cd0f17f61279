import { Code, ConnectError } from '@connectrpc/connect'
import type { Failure } from '../lib/failure'

/** How a failure is shown. The app gives the way; the store only knows when. */
export type ShowFailure = (failure: Failure, as: 'toast' | 'dialog') => void

/** Who shows a failure. `'nobody'` leaves it to the page, which finds it with `useFailure`. */
export type WhoTells = 'toast' | 'dialog' | 'nobody'

export interface Failures {
  report(failure: Failure, by: WhoTells, requestId: string): void
  /** Leaves the failure of this run to its caller, who shows it. */
  takeOver(requestId: string): void
}

export function createFailures(show: ShowFailure): Failures {
  const taken = new Set<string>()
  return {
    report(failure, by, requestId) {
      // A turn later, so that `quietly` has had its say even when an operation fails at once.
      queueMicrotask(() => {
        const isTaken = taken.delete(requestId)
        if (by === 'nobody' || isTaken || failure.code === 'canceled') return
        show(failure, by)
      })
    },
    takeOver: (requestId) => void taken.add(requestId),
  }
}

/** For what may be gone already, as somebody else was faster: `deleteNote(note).catch(ifNotFound)`. */
export function ifNotFound(error: unknown): undefined {
  if (toFailure(error).code !== 'notFound') throw error
}

/** An error as plain values: the gateway's own words, without the status in front, and its code by name. */
export function toFailure(error: unknown): Failure {
  if (error instanceof ConnectError) {
    const name = Code[error.code]
    return {
      message: error.rawMessage || 'Something went wrong',
      code: name.charAt(0).toLowerCase() + name.slice(1),
    }
  }
  if (!(error instanceof Object)) return { message: String(error) }
  const { name, message, code } = error as { name?: string; message?: string; code?: unknown }
  if (name === 'AbortError') return { message: 'Canceled', code: 'canceled' }
  return { message: message || 'Something went wrong', ...(typeof code === 'string' && { code }) }
}

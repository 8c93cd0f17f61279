import type { Middleware } from '@reduxjs/toolkit'
import type { GuestState } from './state'

type Abort = (reason?: string) => void

/** The operations under way. Those whose answers nobody waits for any more can be dropped. */
export interface Running {
  enter(abort: Abort, scope: 'team' | undefined): () => void
  /** Drops them all, or only those whose answers belong to the selected team. */
  abort(scope?: 'team'): void
}

export function createRunning(): Running {
  const operations = new Map<Abort, 'team' | undefined>()
  return {
    enter(abort, scope) {
      operations.set(abort, scope)
      return () => operations.delete(abort)
    },
    abort(only) {
      for (const [abort, scope] of operations) {
        if (only && scope !== only) continue
        operations.delete(abort)
        abort()
      }
    },
  }
}

interface Whose {
  readonly isSignOut: (action: unknown, now: GuestState, before: GuestState) => boolean
  /** The selected team. */
  readonly teamOf: (state: GuestState) => number | undefined
}

interface Waiting {
  readonly running: Running
  readonly asked: Map<string, number>
}

/** Drops answers after a sign-out, and those of the team that was left after a change of team. */
export const dropLateAnswers =
  ({ running, asked }: Waiting, { isSignOut, teamOf }: Whose): Middleware<object, GuestState> =>
  ({ getState }) =>
  (next) =>
  (action) => {
    const before = getState()
    const result = next(action)
    const now = getState()
    const hasLeft = isSignOut(action, now, before)
    if (hasLeft || teamOf(now) !== teamOf(before)) {
      running.abort(hasLeft ? undefined : 'team')
      asked.clear()
    }
    return result
  }

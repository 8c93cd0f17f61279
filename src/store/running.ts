import type { Middleware } from '@reduxjs/toolkit'
import type { AppState } from '../app/state'

type Abort = (reason?: string) => void

/** The operations under way, so that those can be dropped for whose answers nobody waits any more. */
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

/** Drops answers after a sign-out, and those of the team that was left after a change of team. */
export const dropLateAnswers =
  (running: Running, isSignOut: (action: unknown) => boolean): Middleware<object, AppState> =>
  ({ getState }) =>
  (next) =>
  (action) => {
    const team = getState().groups.selectedGroup
    const result = next(action)
    if (isSignOut(action)) running.abort()
    else if (getState().groups.selectedGroup !== team) running.abort('team')
    return result
  }

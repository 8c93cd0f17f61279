import { createReducer, isPending, isRejected, type UnknownAction } from '@reduxjs/toolkit'
import type { Failure } from '../lib/failure'

/** The keys of the operations in flight: a set, so a key stands in it once however often it was started. */
export type PendingActions = Readonly<Record<string, true>>

/** How the last run under a key failed; gone when it is started again. */
export type FailedActions = Readonly<Record<string, Failure>>

interface RunAction extends UnknownAction {
  readonly meta: { readonly requestId: string; readonly requestStatus: 'pending' | 'fulfilled' | 'rejected' }
}

const isRun = (action: UnknownAction): action is RunAction =>
  typeof (action as Partial<RunAction>).meta?.requestStatus === 'string'

/** The key under which a run is pending. */
export const keyOf = (requestId: string): string => requestId.slice(0, requestId.lastIndexOf('#'))

/** What a load asks for: a key may stand for several questions. */
export const questionOf = (key: string, args: unknown): string => `${key} ${JSON.stringify(args)}`

export const pendingReducer = createReducer<PendingActions>({}, (builder) =>
  builder.addMatcher(isRun, (state, action) => {
    if (action.meta.requestStatus === 'pending') state[keyOf(action.meta.requestId)] = true
    else delete state[keyOf(action.meta.requestId)]
  }),
)

export const failedReducer = createReducer<FailedActions>({}, (builder) =>
  builder
    .addMatcher(isPending, (state, { meta }) => {
      delete state[keyOf(meta.requestId)]
    })
    .addMatcher(isRejected, (state, { meta, error }) => {
      if (!meta.aborted) state[keyOf(meta.requestId)] = error as Failure
    }),
)

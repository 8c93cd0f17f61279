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

const keyOf = ({ meta }: { readonly meta: { readonly requestId: string } }) =>
  meta.requestId.slice(0, meta.requestId.lastIndexOf('#'))

export const pendingReducer = createReducer<PendingActions>({}, (builder) =>
  builder.addMatcher(isRun, (state, action) => {
    if (action.meta.requestStatus === 'pending') state[keyOf(action)] = true
    else delete state[keyOf(action)]
  }),
)

export const failedReducer = createReducer<FailedActions>({}, (builder) =>
  builder
    .addMatcher(isPending, (state, action) => {
      delete state[keyOf(action)]
    })
    .addMatcher(isRejected, (state, action) => {
      if (!action.meta.aborted) state[keyOf(action)] = action.error as Failure
    }),
)

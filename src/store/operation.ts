import {
  type AsyncThunk,
  createAsyncThunk,
  nanoid,
  SHOULD_AUTOBATCH,
  type UnknownAction,
} from '@reduxjs/toolkit'
import { isUnreachable } from '../lib/failure'
import { untilFirstPictureIsSeen } from '../lib/firstPicture'
import { toFailure, type WhoTells } from './failures'
import type { AppState, Services } from './state'
import type { AppDispatch, StoreExtra } from './types'

export interface OperationContext {
  /** The state when the operation began; `getState` has the one of now. */
  readonly state: AppState
  readonly getState: () => AppState
  readonly services: Services
  /** Ends the operation instead when nobody waits for it any more. */
  readonly dispatch: AppDispatch
}

interface OperationOptions<Args> {
  /** `'team'`: the answer is of no use once another team is selected. */
  readonly scope?: 'team'
  /** The key under which it is pending, for operations that may run for several records at once. */
  readonly pendingId?: (args: Args) => string
  /**
   * Who says that it failed: `'toast'` (the usual), `'dialog'`, `'nobody'`, or `'page'` for what only loads, whose page
   * shows its failed state (`useFailure`). A view can take over a single call with `quietly`.
   */
  readonly failure?: WhoTells
}

export type Operation<Result, Args> = AsyncThunk<Result, Args, ThunkConfig> & {
  readonly pendingId: (args: Args) => string
}

interface ThunkConfig {
  state: AppState
  dispatch: AppDispatch
  extra: StoreExtra
  pendingMeta: { readonly isLoad: boolean }
}

/**
 * One thing that takes time: a start (`X.pending`), then a success (`X.fulfilled`) or an error (`X.rejected`).
 * Its key stands in `pendingActions` meanwhile. An answer that comes after a sign-out is dropped.
 */
export function operation<Result, Args = void>(
  name: string,
  run: (args: Args, context: OperationContext) => Promise<Result> | Result,
  { scope, pendingId = () => name, failure = 'toast' }: OperationOptions<Args> = {},
): Operation<Result, Args> {
  const thunk = createAsyncThunk<Result, Args, ThunkConfig>(
    name,
    async (args, { getState, dispatch, extra, signal, abort, requestId }) => {
      const leave = extra.running.enter(abort, scope)
      try {
        const picture = untilFirstPictureIsSeen()
        if (picture) await picture
        return await run(args, {
          state: getState(),
          getState,
          services: extra.services,
          dispatch: ((action: UnknownAction) => {
            signal.throwIfAborted()
            if (typeof action === 'function') return dispatch(action)
            // What it stores before it ends is part of its answer: all of that is shown together.
            return dispatch({ ...action, meta: { requestId, [SHOULD_AUTOBATCH]: true } })
          }) as AppDispatch,
        })
      } catch (error) {
        if (signal.aborted) throw error
        const cause = toFailure(error)
        extra.failures.report(cause, failure, requestId)
        if (failure === 'page' && isUnreachable(cause))
          extra.postponed.set(pendingId(args), () => void dispatch(thunk(args as never)))
        throw error
      } finally {
        leave()
      }
    },
    {
      // The key travels in the request id, the one thing that all three actions of a run share.
      idGenerator: (args) => `${pendingId(args)}#${nanoid()}`,
      serializeError: toFailure,
      getPendingMeta: () => ({ isLoad: failure === 'page' }),
    },
  )
  return Object.assign(thunk, { pendingId })
}

interface Started {
  readonly requestId: string
}

/** Starts an operation whose failure the caller shows itself: `dispatch(quietly(SearchGroup({ teamCode })))`. */
export const quietly =
  <Run extends Started>(start: (...args: never[]) => Run) =>
  (dispatch: AppDispatch, _: () => AppState, { failures }: StoreExtra): Run => {
    const run = dispatch(start as never) as Run
    failures.takeOver(run.requestId)
    return run
  }

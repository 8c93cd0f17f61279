import {
  type AsyncThunk,
  createAsyncThunk,
  nanoid,
  SHOULD_AUTOBATCH,
  type UnknownAction,
} from '@reduxjs/toolkit'
import { isUnreachable } from '../lib/failure'
import { now } from '../lib/now'
import { second } from '../lib/spans'
import { wait } from '../lib/wait'
import { toFailure, type WhoTells } from './failures'
import { questionOf } from './pending'
import type { AppDispatch, Guest, Member, StoreExtra } from './types'

export interface OperationContext<Who extends Guest = Member> {
  /** The state when the operation began; `getState` has the one of now. */
  readonly state: Who['state']
  readonly getState: () => Who['state']
  readonly services: Who['services']
  /** Ends the operation instead when nobody waits for it any more. */
  readonly dispatch: AppDispatch<Who>
}

/** An answer counts as new for this long: what several views of a page need is asked once, as deduplicated queries. */
const newFor = 2 * second

interface OperationOptions<Args> {
  /** `'team'`: the answer is of no use once another team is selected. */
  readonly scope?: 'team'
  /** The key under which it is pending, for operations that may run for several records at once. */
  readonly pendingId?: (args: Args) => string
  /** Who says that it failed. A view can take over a single call with `quietly`. */
  readonly failure?: WhoTells
  /** Whether it is done again once the gateway can be reached, as every load is. */
  readonly isRepeated?: boolean
  /** False where everything is loaded after the change, as after a sign-in: then nothing needs to be asked again. */
  readonly outdates?: boolean
}

type Operation<Result, Args, Who extends Guest = Member> = AsyncThunk<Result, Args, ThunkConfig<Who>> & {
  readonly pendingId: (args: Args) => string
}

export type Load<Result, Args, Who extends Guest = Member> = Operation<Result, Args, Who> & {
  readonly isLoad: true
}

type Run<Result, Args, Who extends Guest> = (
  args: Args,
  context: OperationContext<Who>,
) => Promise<Result> | Result

interface ThunkConfig<Who extends Guest> {
  state: Who['state']
  dispatch: AppDispatch<Who>
  extra: StoreExtra<Who>
  pendingMeta: { readonly isLoad: boolean }
}

/**
 * Something that people do and that takes time, an async thunk: a start (`X.pending`), then a success (`X.fulfilled`) or
 * an error (`X.rejected`), of which a toast tells. Its key stands in `pendingActions` meanwhile. An answer that comes after
 * a sign-out is dropped. What only asks how things are is a `load`.
 */
export const operation = <Result, Args = void, Who extends Guest = Member>(
  name: string,
  run: Run<Result, Args, Who>,
  options?: OperationOptions<Args>,
): Operation<Result, Args, Who> => create(name, run, { failure: 'toast', ...options }, false)

/**
 * An operation that only asks how things are, a query. What is changed here while its answer is on the way stays on top of
 * it, and what didn't reach the gateway is asked again once that answers. Its page tells of a failure. See `useLoaded`.
 */
export const load = <Result, Args = void, Who extends Guest = Member>(
  name: string,
  run: Run<Result, Args, Who>,
  options?: OperationOptions<Args>,
): Load<Result, Args, Who> =>
  Object.assign(create(name, run, { failure: 'nobody', ...options }, true), { isLoad: true } as const)

/** An operation of a feature that guests use, too: it sees only what is there before somebody signs in. */
export const guestOperation = <Result, Args = void>(
  name: string,
  run: Run<Result, Args, Guest>,
  options?: OperationOptions<Args>,
) => operation(name, run, options)

/** A load of a feature that guests use, too. */
export const guestLoad = <Result, Args = void>(
  name: string,
  run: Run<Result, Args, Guest>,
  options?: OperationOptions<Args>,
) => load(name, run, options)

function create<Result, Args, Who extends Guest>(
  name: string,
  run: Run<Result, Args, Who>,
  {
    scope,
    pendingId = () => name,
    failure,
    outdates = true,
    isRepeated = false,
  }: OperationOptions<Args> & { readonly failure: WhoTells },
  isLoad: boolean,
): Operation<Result, Args, Who> {
  const thunk = createAsyncThunk<Result, Args, ThunkConfig<Who>>(
    name,
    async (args, { getState, dispatch, extra, signal, abort, requestId }) => {
      const leave = extra.running.enter(abort, scope)
      const question = isLoad ? questionOf(pendingId(args), args) : ''
      if (isLoad) extra.asked.set(question, Infinity)
      try {
        // Each goes on in a task of its own, so that the browser can take a tap between them.
        if (extra.firstPaint) await extra.firstPaint.then(() => wait(0))
        const result = await run(args, {
          state: getState(),
          getState,
          services: extra.services,
          dispatch: ((action: UnknownAction) => {
            signal.throwIfAborted()
            if (typeof action === 'function') return dispatch(action)
            // Actions that an operation dispatches before its end are part of its answer: all of that is shown together.
            return dispatch({ ...action, meta: { requestId, [SHOULD_AUTOBATCH]: true } })
          }) as AppDispatch<Who>,
        })
        if (extra.asked.has(question)) extra.asked.set(question, now() + newFor)
        return result
      } catch (error) {
        if (signal.aborted) throw error
        const cause = toFailure(error)
        extra.failures.report(cause, failure, requestId)
        if (isLoad) extra.asked.delete(question)
        if ((isLoad || isRepeated) && isUnreachable(cause))
          extra.postponed.set(pendingId(args), () => void dispatch(thunk(args as never)))
        throw error
      } finally {
        // Answers from before a change may be out of date after it.
        if (!isLoad && outdates) extra.asked.clear()
        leave()
      }
    },
    {
      // The key travels in the request id, the one thing that all three actions of a run share.
      idGenerator: (args) => `${pendingId(args)}#${nanoid()}`,
      serializeError: toFailure,
      getPendingMeta: () => ({ isLoad }),
    },
  )
  return Object.assign(thunk, { pendingId })
}

interface Started {
  readonly requestId: string
}

/** Starts an operation whose failure the caller shows itself: `dispatch(quietly(SearchGroup({ teamCode })))`. */
export const quietly =
  <Run extends Started, Dispatch, State, Extra extends StoreExtra<Guest>>(
    start: (dispatch: Dispatch, getState: () => State, extra: Extra) => Run,
  ) =>
  (dispatch: Dispatch, getState: () => State, extra: Extra): Run => {
    const run = start(dispatch, getState, extra)
    extra.failures.takeOver(run.requestId)
    return run
  }

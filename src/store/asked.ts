import { now } from '../lib/now'
import { second } from '../lib/spans'
import type { Load } from './operation'
import { questionOf } from './pending'
import type { AppState } from './state'
import type { AppDispatch, StoreExtra } from './types'

/** An answer counts as new for this long, so that what several views of a page need is asked once. */
const newFor = 2 * second

/** Loads something, unless that is on its way or has just come, and nothing was changed since it was asked for. */
export const loadIfOld =
  <Result, Args>(load: Load<Result, Args>, args: Args) =>
  (dispatch: AppDispatch, getState: () => AppState, { asked }: StoreExtra): Promise<unknown> | undefined => {
    const key = load.pendingId(args)
    const since = asked.get(questionOf(key, args))
    if (since !== undefined && (getState().pendingActions[key] || now() - since < newFor)) return undefined
    return dispatch(load(args as never))
  }

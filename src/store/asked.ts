import { now } from '../lib/now'
import type { Load } from './operation'
import { questionOf } from './pending'
import type { AppState } from './state'
import type { AppDispatch, StoreExtra } from './types'

/** Loads something, unless that is on its way or has just come, and nothing was changed since it was asked for. */
export const loadIfOld =
  <Result, Args>(load: Load<Result, Args>, args: Args) =>
  (dispatch: AppDispatch, _: () => AppState, { asked }: StoreExtra): Promise<unknown> | undefined => {
    const newUntil = asked.get(questionOf(load.pendingId(args), args)) ?? 0
    return now() < newUntil ? undefined : dispatch(load(args as never))
  }

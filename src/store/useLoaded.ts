import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { midnight } from '../lib/dates'
import type { Failure } from '../lib/failure'
import { now } from '../lib/now'
import { onReturn } from '../lib/onReturn'
import { FewAtOnce } from '../lib/taskQueue'
import { useToday } from '../lib/useNow'
import { loadIfOld } from './asked'
import { useAppDispatch, useAppSelector, useFailure } from './hooks'
import type { Load } from './operation'
import { questionOf } from './pending'
import type { AppState } from './state'
import type { AppDispatch, StoreExtra } from './types'

/** After a return to the app, views are loaded a few at a time: they show something already, and the line may be slow. */
const returns = new FewAtOnce(4)

/** The loads of the views in sight, each to be asked again. */
const inSight = new Set<() => unknown>()

/** Loads anew all that is in sight, for whoever pulls it down. */
export const refresh =
  () =>
  (_: AppDispatch, __: () => AppState, { asked }: StoreExtra): Promise<unknown> => {
    asked.clear()
    return Promise.all([...inSight].map((ask) => returns.run(ask)))
  }

export interface Loaded {
  /** How it failed, until it is asked for again. */
  readonly failure: Failure | undefined
  readonly reload: () => void
}

/** Several loads that are shown as one. */
export const allOf = (...parts: readonly Loaded[]): Loaded => ({
  failure: parts.find(({ failure }) => failure)?.failure,
  reload() {
    for (const { reload } of parts) reload()
  },
})

type ArgsOf<Args> = undefined extends Args ? [args?: Args | false] : [args: Args | false]

/**
 * Keeps true what a view shows: loads it when the view comes into sight, with other arguments, another team or another
 * day, and when the app returns. What was there stays in sight meanwhile. With `false` for arguments it waits.
 */
export function useLoaded<Result, Args>(load: Load<Result, Args>, ...[args]: NoInfer<ArgsOf<Args>>): Loaded {
  const dispatch = useAppDispatch()
  const team = useAppSelector(({ groups }) => groups.selectedGroup)
  const today = useToday()
  const key = args === false ? '' : load.pendingId(args as Args)
  const ask = useEffectEvent(() => (args === false ? undefined : dispatch(loadIfOld(load, args as Args))))
  const lastAsked = useRef(today)
  // A hidden view keeps its effects, but for its layout effects.
  // biome-ignore lint/correctness/useExhaustiveDependencies: these say when
  useLayoutEffect(() => {
    const askAgain = () => inSight.has(askAgain) && ask()
    inSight.add(askAgain)
    // A new day comes to all views at once.
    void (lastAsked.current === today ? ask() : returns.run(askAgain))
    lastAsked.current = today
    const leave = onReturn(() => {
      // A new day is drawn first, and asks for itself.
      if (midnight(now()) === today) void returns.run(askAgain)
    })
    return () => {
      inSight.delete(askAgain)
      leave()
    }
  }, [questionOf(key, args), team, today])
  return {
    failure: useFailure(key),
    reload: () => args !== false && void dispatch(load(args as never)),
  }
}

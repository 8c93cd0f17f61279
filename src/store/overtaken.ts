import { createAction, type Middleware, type Reducer, type UnknownAction } from '@reduxjs/toolkit'
import { keyOf } from './pending'

/** An action of an operation: its start, its end, or what it dispatches between them. */
interface Step extends UnknownAction {
  readonly meta?: {
    readonly requestId?: string
    readonly requestStatus?: 'pending' | 'fulfilled' | 'rejected'
    /** Stands in the start of what only loads. */
    readonly isLoad?: boolean
    /** What an answer was overtaken by. */
    readonly newer?: readonly Step[]
  }
}

/**
 * An answer shows how things were when they were asked for. This notes by what it was overtaken on its way: by changes
 * made here, and by the answers to those who asked for the same later.
 */
export const noteOvertaking: Middleware = () => (next) => {
  /** The starts of the changes that are under way. */
  const changes = new Map<string, Step>()
  /** What happened since each load that is under way, the oldest load first. */
  const loads = new Map<string, Step[]>()

  function note(step: Step): Step {
    const { requestId, requestStatus, isLoad } = step.meta ?? {}
    if (requestId === undefined) return step
    if (isLoad) {
      loads.set(requestId, [])
      return step
    }
    const since = loads.get(requestId)
    // The gateway may not have heard yet of what is still under way.
    const noted = since ? { ...step, meta: { ...step.meta, newer: [...changes.values(), ...since] } } : step
    for (const [id, steps] of loads) {
      if (id === requestId) break
      const isOvertaken = !since || keyOf(id) === keyOf(requestId)
      if (isOvertaken) steps.push(noted)
    }
    if (requestStatus === 'pending') changes.set(requestId, step)
    else if (requestStatus) for (const underWay of [changes, loads]) underWay.delete(requestId)
    return noted
  }
  return (action) => next(note(action as Step))
}

/** An action that tells of something new which was no operation here. Late answers don't undo it either. */
export const createNews = <Payload>(type: string) =>
  createAction(type, (payload: Payload) => ({ payload, meta: { requestId: type } }))

/**
 * Puts on top of an answer what has overtaken it, so that nothing that was saved goes back, and nothing deleted comes
 * back. What a change does to the state must therefore come to the same when it happens twice.
 */
export function withNewerOnTop<State>(reducer: Reducer<State>): Reducer<State> {
  return function reduce(state, action): State {
    const next = reducer(state, action)
    const { newer = [] } = (action as Step).meta ?? {}
    return next === state ? next : newer.reduce<State>(reduce, next)
  }
}

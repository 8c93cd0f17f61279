import { createAction, type Middleware, type Reducer, type UnknownAction } from '@reduxjs/toolkit'
import { keyOf } from './pending'

/** An action of an operation: its start, its end, or what it dispatches between them. */
interface Step extends UnknownAction {
  readonly meta?: {
    readonly requestId?: string
    readonly requestStatus?: 'pending' | 'fulfilled' | 'rejected'
    readonly arg?: unknown
    /** Stands in the start of what only loads. */
    readonly isLoad?: boolean
    /** What an answer was overtaken by. */
    readonly newer?: readonly Step[]
  }
}

/** A load that is under way. */
interface Load {
  readonly question: string
  /** What has come of it so far. */
  readonly answer: Step[]
  /** What was changed since it was asked for, and what the same question brought that was asked later. */
  readonly since: (readonly Step[])[]
}

/** What a load asks for. A key that is only a name may stand for several questions at once. */
function questionOf({ type, meta }: Step): string {
  const key = keyOf(meta?.requestId ?? '')
  return type === `${key}/pending` ? `${key} ${JSON.stringify(meta?.arg)}` : key
}

/** An answer shows how things were when they were asked for. This notes by what it was overtaken on its way. */
export const noteLateAnswers: Middleware = () => (next) => {
  /** The starts of the changes that are under way: the gateway may not have heard of them yet. */
  const changes = new Map<string, Step>()
  const loads = new Map<string, Load>()

  function note(step: Step): Step {
    const { requestId, requestStatus, isLoad } = step.meta ?? {}
    if (requestId === undefined) return step
    if (isLoad) {
      const begun: Load = { question: questionOf(step), answer: [], since: [] }
      for (const { question, since } of loads.values())
        if (question === begun.question) since.push(begun.answer)
      loads.set(requestId, begun)
      return step
    }
    const load = loads.get(requestId)
    if (load) {
      load.answer.push(step)
      if (requestStatus) loads.delete(requestId)
      return { ...step, meta: { ...step.meta, newer: [...changes.values(), ...load.since.flat()] } }
    }
    for (const { since } of loads.values()) since.push([step])
    if (requestStatus === 'pending') changes.set(requestId, step)
    else if (requestStatus) changes.delete(requestId)
    return step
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
  return (state, action) => {
    const next = reducer(state, action)
    const { newer = [] } = (action as Step).meta ?? {}
    return next === state ? next : newer.reduce<State>(reducer, next)
  }
}

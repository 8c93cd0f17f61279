import { createAction, type Middleware, type Reducer, type UnknownAction } from '@reduxjs/toolkit'
import { keyOf, questionOf } from './pending'

/** An action of an operation: its start, its end, or what it dispatches between them. */
interface Step extends UnknownAction {
  readonly meta?: {
    readonly requestId?: string
    readonly requestStatus?: 'pending' | 'fulfilled' | 'rejected'
    readonly arg?: unknown
    /** Set in the start of a load. */
    readonly isLoad?: boolean
    /** The steps that have overtaken this answer. */
    readonly newer?: readonly Step[]
  }
}

/** A load that is under way. */
interface Load {
  readonly subject: string
  /** The steps of its answer so far. */
  readonly answer: Step[]
  /** The changes that were under way or came since, and the answers of later loads of the same subject. */
  readonly since: (readonly Step[])[]
}

/** The subject of a load. Its key names that, unless it is only the load's own name, which may stand for several. */
function subjectOf({ type, meta }: Step): string {
  const key = keyOf(meta?.requestId ?? '')
  return type === `${key}/pending` ? questionOf(key, meta?.arg) : key
}

/** Notes in each answer which changes have overtaken it, for it shows how things were when they were asked for. */
export const noteLateAnswers: Middleware = () => (next) => {
  /** The steps so far of the changes that are under way: the gateway may not have heard of them yet. */
  const changes = new Map<string, Step[]>()
  const loads = new Map<string, Load>()

  function note(step: Step): Step {
    const { requestId, requestStatus, isLoad } = step.meta ?? {}
    if (requestId === undefined) return step
    if (isLoad) {
      const begun: Load = { subject: subjectOf(step), answer: [], since: [[...changes.values()].flat()] }
      for (const { subject, since } of loads.values()) if (subject === begun.subject) since.push(begun.answer)
      loads.set(requestId, begun)
      return step
    }
    const load = loads.get(requestId)
    if (load) {
      load.answer.push(step)
      if (requestStatus) loads.delete(requestId)
      return { ...step, meta: { ...step.meta, newer: load.since.flat() } }
    }
    for (const { since } of loads.values()) since.push([step])
    if (requestStatus === 'pending') changes.set(requestId, [step])
    else if (requestStatus) changes.delete(requestId)
    else changes.get(requestId)?.push(step)
    // The answer to a change knows as little of the others.
    return requestStatus === 'fulfilled'
      ? { ...step, meta: { ...step.meta, newer: [...changes.values()].flat() } }
      : step
  }
  return (action) => next(note(action as Step))
}

/** Makes an action for news that no operation here brought. Late answers don't undo them either. */
export const createNews = <Payload>(type: string) =>
  createAction(type, (payload: Payload) => ({ payload, meta: { requestId: type } }))

/**
 * Puts on top of an answer what has overtaken it, so that nothing that was saved goes back, and nothing deleted comes
 * back: a rebase, as of optimistic updates, which show from their start on. What a change does to the state must therefore
 * come to the same when it happens twice.
 */
export function withNewerOnTop<State>(reducer: Reducer<State>, checked = false): Reducer<State> {
  return (state, action) => {
    const next = reducer(state, action)
    const { newer = [], requestId } = (action as Step).meta ?? {}
    if (checked && requestId !== undefined && next !== state) {
      if (JSON.stringify(reducer(next, action)) !== JSON.stringify(next))
        throw new Error(`${action.type} changes the state again when it comes twice`)
    }
    return next === state ? next : newer.reduce<State>(reducer, next)
  }
}

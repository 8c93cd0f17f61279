import type { Feature } from '../../store/feature'
import { outboxListeners } from './outboxListeners'
import { type OutboxState, outboxReducer } from './outboxSlice'

declare module '../../store/state' {
  interface AppState {
    readonly outbox: OutboxState
  }
}

export const outboxFeature: Feature = {
  state: { outbox: outboxReducer },
  listeners: outboxListeners,
}

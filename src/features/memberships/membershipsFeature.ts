import type { Feature } from '../../store/feature'
import { createMembershipsApi } from './membershipsApi'
import { membershipsListeners } from './membershipsListeners'
import { type MembershipsState, membershipsReducer } from './membershipsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly memberships: MembershipsState
  }
  interface Services {
    readonly memberships: ReturnType<typeof createMembershipsApi>
  }
}

export const membershipsFeature: Feature = {
  state: { memberships: membershipsReducer },
  services: { memberships: createMembershipsApi },
  listeners: membershipsListeners,
}

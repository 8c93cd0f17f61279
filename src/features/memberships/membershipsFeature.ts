import type { Feature } from '../../store/feature'
import type { Guest } from '../../store/types'
import { createMembershipsApi } from './membershipsApi'
import { membershipsListeners } from './membershipsListeners'
import { type MembershipsState, membershipsReducer } from './membershipsSlice'

declare module '../../store/state' {
  interface GuestState {
    readonly memberships: MembershipsState
  }
  interface GuestServices {
    readonly memberships: ReturnType<typeof createMembershipsApi>
  }
}

export const membershipsFeature: Feature<Guest> = {
  state: { memberships: membershipsReducer },
  services: { memberships: createMembershipsApi },
  listeners: membershipsListeners,
}

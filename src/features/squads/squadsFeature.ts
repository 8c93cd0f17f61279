import type { Feature } from '../../store/feature'
import { createSquadsApi } from './squadsApi'
import { type SquadsState, squadsReducer } from './squadsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly squads: SquadsState
  }
  interface Services {
    readonly squads: ReturnType<typeof createSquadsApi>
  }
}

export const squadsFeature: Feature = {
  state: { squads: squadsReducer },
  services: { squads: createSquadsApi },
}

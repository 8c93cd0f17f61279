import type { Feature } from '../../store/feature'
import { createEngagementsApi } from './engagementsApi'
import { type EngagementsState, engagementsReducer } from './engagementsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly engagements: EngagementsState
  }
  interface Services {
    readonly engagements: ReturnType<typeof createEngagementsApi>
  }
}

export const engagementsFeature: Feature = {
  state: { engagements: engagementsReducer },
  services: { engagements: createEngagementsApi },
}

import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createLineupsApi } from './lineupsApi'
import * as routes from './lineupsRoutes'
import { type LineupsState, lineupsReducer } from './lineupsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly lineups: LineupsState
  }
  interface Services {
    readonly lineups: ReturnType<typeof createLineupsApi>
  }
}

export const lineupsFeature: Feature = {
  state: { lineups: lineupsReducer },
  services: { lineups: createLineupsApi },
  pages: pages(routes, {
    LineupsRoute: () => import('./LineupsPage'),
    AddAthleteRoute: () => import('./AddAthleteDialog'),
    SendToChatRoute: () => import('./SendToChat'),
  }),
}

import type { Feature } from '../../store/feature'
import { createLinksApi } from './linksApi'
import { type LinksState, linksReducer } from './linksSlice'

declare module '../../store/state' {
  interface AppState {
    readonly teamLinks: LinksState
  }
  interface Services {
    readonly teamLinks: ReturnType<typeof createLinksApi>
  }
}

export const linksFeature: Feature = {
  state: { teamLinks: linksReducer },
  services: { teamLinks: createLinksApi },
}

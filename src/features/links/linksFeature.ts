import type { Feature } from '../../store/feature'
import type { Guest } from '../../store/types'
import { createLinksApi } from './linksApi'
import { type LinksState, linksReducer } from './linksSlice'

declare module '../../store/state' {
  interface GuestState {
    readonly teamLinks: LinksState
  }
  interface GuestServices {
    readonly teamLinks: ReturnType<typeof createLinksApi>
  }
}

export const linksFeature: Feature<Guest> = {
  state: { teamLinks: linksReducer },
  services: { teamLinks: createLinksApi },
}

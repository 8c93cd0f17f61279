import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createLikesApi } from './likesApi'
import * as routes from './likesRoutes'
import { type LikesState, likesReducer } from './likesSlice'

declare module '../../store/state' {
  interface AppState {
    readonly likes: LikesState
  }
  interface Services {
    readonly likes: ReturnType<typeof createLikesApi>
  }
}

export const likesFeature: Feature = {
  state: { likes: likesReducer },
  services: { likes: createLikesApi },
  pages: pages(routes, {
    LikesRoute: () => import('./LikesSheet'),
  }),
}

import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { type HomeState, homeReducer } from './home'
import { homeListeners } from './homeListeners'
import * as routes from './homeRoutes'

declare module '../../store/state' {
  interface AppState {
    readonly home: HomeState
  }
}

export const homeFeature: Feature = {
  state: { home: homeReducer },
  listeners: homeListeners,
  pages: pages(routes, {
    HomeRoute: () => import('./HomePage'),
    ActionPostingMenuRoute: () => import('./ActionPostingMenuPage'),
  }),
}

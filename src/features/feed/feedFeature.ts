import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createFeedApi } from './feedApi'
import { feedListeners } from './feedListeners'
import * as routes from './feedRoutes'
import { type FeedsState, feedsReducer } from './feedSlice'

declare module '../../store/state' {
  interface AppState {
    readonly feeds: FeedsState
  }
  interface Services {
    readonly feeds: ReturnType<typeof createFeedApi>
  }
}

export const feedFeature: Feature = {
  state: { feeds: feedsReducer },
  services: { feeds: createFeedApi },
  listeners: feedListeners,
  pages: pages(routes, {
    PostAndCommentsRoute: () => import('./PostAndCommentsPage'),
    ContentNotFoundRoute: () => import('./ContentNotFoundPage'),
    VideosRoute: () => import('./VideosPage'),
    WorkoutRoute: () => import('./WorkoutPage'),
  }),
}

/*
 * Pairs two video routes with functions that import their pages on demand, not with this module.
 */
import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import * as routes from './videosRoutes'

export const videosFeature: Feature = {
  pages: pages(routes, {
    VideoPreviewRoute: () => import('./VideoPreviewPage'),
    VideoSearchTeammateRoute: () => import('./VideoSearchTeammatePage'),
  }),
}

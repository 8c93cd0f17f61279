/*
 * Ties the profile's routes to their pages, whose code is imported when a loader is called.
 */
import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import * as routes from './profileRoutes'

export const profileFeature: Feature = {
  pages: pages(routes, {
    ProfileRoute: () => import('./ProfilePage'),
    BenchmarksReportRoute: () => import('./BenchmarksReportPage'),
  }),
}

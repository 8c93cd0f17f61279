import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import * as routes from './analyticsRoutes'

export const analyticsFeature: Feature = {
  pages: pages(routes, {
    MyTrainingRoute: () => import('./MyTrainingPage'),
    SquadsTrainingRoute: () => import('./SquadsTrainingPage'),
    LeaderboardRoute: () => import('./LeaderboardPage'),
  }),
}

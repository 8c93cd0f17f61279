import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import * as routes from './onboardingRoutes'

export const onboardingFeature: Feature = {
  pages: pages(routes, {
    OnboardingRoute: () => import('./OnboardingPage'),
    SinglePlayerRoute: () => import('./SinglePlayerPage'),
  }),
}

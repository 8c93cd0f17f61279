import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createStreaksApi } from './streaksApi'
import * as routes from './streaksRoutes'
import { type StreaksState, streaksReducer } from './streaksSlice'

declare module '../../store/state' {
  interface AppState {
    readonly streaks: StreaksState
  }
  interface Services {
    readonly streaks: ReturnType<typeof createStreaksApi>
  }
}

export const streaksFeature: Feature = {
  state: { streaks: streaksReducer },
  services: { streaks: createStreaksApi },
  pages: pages(routes, {
    StreakCompletionCheckRoute: () => import('./StreakCompletionCheckPage'),
    StreakCompletionRoute: () => import('./StreakCompletionPage'),
  }),
}

import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createCampaignApi } from './campaignApi'
import { campaignListeners } from './campaignListeners'
import * as routes from './campaignRoutes'
import { type CampaignState, campaignReducer } from './campaignSlice'

declare module '../../store/state' {
  interface AppState {
    readonly campaign: CampaignState
  }
  interface Services {
    readonly campaign: ReturnType<typeof createCampaignApi>
  }
}

export const campaignFeature: Feature = {
  state: { campaign: campaignReducer },
  services: { campaign: createCampaignApi },
  listeners: campaignListeners,
  pages: pages(routes, {
    WorkoutCompletionRoute: () => import('./WorkoutCompletionPage'),
    LeaderboardUpdateRoute: () => import('./LeaderboardUpdatePage'),
    CampaignBriefRecapRoute: () => import('./CampaignBriefRecapPage'),
    CampaignRecapRoute: () => import('./CampaignRecapPage'),
  }),
}

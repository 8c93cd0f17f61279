import { route } from '../../navigation'

export const WorkoutCompletionRoute = route<{ workoutId: number; navigateToStreaks?: boolean }>(
  'WorkoutCompletionRoute',
  {
    page: () => import('./WorkoutCompletionPage'),
  },
)
export const LeaderboardUpdateRoute = route<{ workoutId: number }>('LeaderboardUpdateRoute', {
  page: () => import('./LeaderboardUpdatePage'),
})
export const CampaignBriefRecapRoute = route('CampaignBriefRecapRoute', {
  page: () => import('./CampaignBriefRecapPage'),
})
export const CampaignRecapRoute = route('CampaignRecapRoute', {
  page: () => import('./CampaignRecapPage'),
})

export const campaignRoutes = [
  WorkoutCompletionRoute,
  LeaderboardUpdateRoute,
  CampaignBriefRecapRoute,
  CampaignRecapRoute,
]

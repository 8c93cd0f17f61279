import { route } from '../../navigation'

export const WorkoutCompletionRoute = route<{ workoutId: number; navigateToStreaks?: boolean }>(
  'WorkoutCompletionRoute',
)
export const LeaderboardUpdateRoute = route<{ workoutId: number }>('LeaderboardUpdateRoute')
export const CampaignBriefRecapRoute = route('CampaignBriefRecapRoute')
export const CampaignRecapRoute = route('CampaignRecapRoute')

import { panel } from '../../design/views/panel'
import { route } from '../../navigation'

export const WorkoutCompletionRoute = route<{ workoutId: number; navigateToStreaks?: boolean }>(
  'WorkoutCompletionRoute',
  panel,
)
export const LeaderboardUpdateRoute = route<{ workoutId: number }>('LeaderboardUpdateRoute', panel)
export const CampaignBriefRecapRoute = route('CampaignBriefRecapRoute')
export const CampaignRecapRoute = route('CampaignRecapRoute')

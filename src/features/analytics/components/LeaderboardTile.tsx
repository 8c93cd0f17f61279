import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { selectActiveCampaign } from '../../campaign/campaignSelectors'
import { freshPeriod } from '../periods'
import { Leaderboard } from './Leaderboard'

/** The first three of the campaign, or of the last week. */
export function LeaderboardTile({ onUserTap }: { onUserTap?: ((uid: number) => void) | undefined }) {
  const campaign = useAppSelector(selectActiveCampaign)
  return (
    <Leaderboard
      period={freshPeriod(campaign, 'last7Days', useToday())}
      metric={campaign ? 'points' : 'time'}
      shown={3}
      onUserTap={onUserTap}
    />
  )
}

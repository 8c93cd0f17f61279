import type { ReactNode } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { ClockIcon } from '../../../design/icons'
import { calculateTimeLeft } from '../../../lib/dateTexts'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { LeaderboardRoute, SquadsTrainingRoute } from '../../analytics/analyticsRoutes'
import { selectCurrentUser } from '../../auth/authSelectors'
import { SetTab } from '../../home/home'
import type { Campaign } from '../campaign'
import { useUntil } from '../useUntil'
import styles from './CampaignCarousel.module.css'
import { IndividualLeaderboardCarouselPage, SquadLeaderboardCarouselPage } from './LeaderboardCarouselPages'
import { Pager, type PagerPage } from './Pager'
import { PointsCarouselPage } from './PointsCarouselPage'

interface CampaignCarouselProps {
  campaign: Campaign
  /** The page of the signed-in user's streaks. */
  streaks: ReactNode
  onEnd: () => void
}

/** How the campaign under way goes: the athletes, the squads and the signed-in user. */
export function CampaignCarousel({ campaign, streaks, onEnd }: CampaignCarouselProps) {
  const navigate = useNavigation()
  const user = useAppSelector(selectCurrentUser)
  const { likePoints, commentPoints, checkInPoints } = campaign.rules
  const openLeaderboard = () => void navigate.push(LeaderboardRoute)
  const openSquads = () => void navigate.push(SquadsTrainingRoute)

  const pages: PagerPage[] = [
    {
      label: 'Leaderboard',
      content: <IndividualLeaderboardCarouselPage campaign={campaign} onTap={openLeaderboard} />,
    },
    {
      label: 'Squad Leaderboard',
      content: <SquadLeaderboardCarouselPage campaign={campaign} onTap={openSquads} />,
    },
  ]
  // Where only workouts count, the leaderboard says it all.
  if (user && likePoints && commentPoints && checkInPoints)
    pages.push({ label: 'Overview', content: <PointsCarouselPage campaignId={campaign.id} uid={user.id} /> })
  if (streaks) pages.push({ label: 'Streaks', content: streaks })
  return (
    <div className={styles.card}>
      <CampaignCarouselHeader campaign={campaign} onEnd={onEnd} />
      <Pager label={campaign.name} pages={pages} />
    </div>
  )
}

function CampaignCarouselHeader({ campaign, onEnd }: { campaign: Campaign; onEnd: () => void }) {
  const dispatch = useAppDispatch()
  const timeLeft = useUntil(campaign.end, (now) => calculateTimeLeft(campaign.end, now), onEnd)
  return (
    <h2>
      <PlainButton className={styles.header} onClick={() => dispatch(SetTab('analytics'))}>
        <span className={styles.name}>{campaign.name}</span>
        <span className={styles.timeLeft}>{timeLeft}</span>
        <ClockIcon fontSize="small" />
      </PlainButton>
    </h2>
  )
}

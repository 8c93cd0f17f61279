import { type ReactNode, useState } from 'react'
import { now } from '../../lib/now'
import { day } from '../../lib/spans'
import { useNow } from '../../lib/useNow'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { selectGroupSport } from '../groups/groupsSelectors'
import { isForSport } from './campaign'
import { GetActiveAndAdjacentCampaigns } from './campaignOperations'
import { selectCampaigns } from './campaignSelectors'
import { CampaignCarousel } from './components/CampaignCarousel'
import { CampaignCountdownTile } from './components/CampaignCountdownTile'

/** So long before its start a campaign is announced. */
const announcedFor = 30 * day

interface CampaignCardProps {
  /** The last page of the carousel. */
  streaksPage?: ReactNode
  /** Takes the place of the card while the team has no campaign. */
  otherwise?: ReactNode
}

/** The selected team's campaign: how it goes, or when it starts. */
export function CampaignCard({ streaksPage, otherwise = null }: CampaignCardProps) {
  const { active, upcoming } = useAppSelector(selectCampaigns)
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const sport = useAppSelector(selectGroupSport)
  const { reload } = useLoaded(GetActiveAndAdjacentCampaigns, groupId !== undefined && { groupId })
  const isUnderWay = useNow((now) => active !== undefined && active.start < now && now < active.end)
  const isAnnounced = useNow((now) => upcoming !== undefined && upcoming.start - now < announcedFor)
  // A countdown stays until its confetti has come down.
  const [time, setTime] = useState(now)

  /** When one starts or ends, another may be the one under way. */
  const turn = () => {
    setTime(now())
    reload()
  }
  if (active && isForSport(active, sport) && isUnderWay)
    return <CampaignCarousel key={active.id} campaign={active} streaks={streaksPage} onEnd={turn} />
  if (upcoming && isForSport(upcoming, sport) && isAnnounced && upcoming.start > time)
    return <CampaignCountdownTile key={upcoming.id} campaign={upcoming} onEnd={turn} />
  return otherwise
}

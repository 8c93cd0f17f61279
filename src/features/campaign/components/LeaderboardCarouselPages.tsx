import { useOnShow } from '../../../navigation'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../../store/hooks'
import { GetSummaries } from '../../summaries/summariesOperations'
import { usePeople } from '../../users/usePeople'
import { displayName } from '../../users/user'
import { type Campaign, campaignPeriod } from '../campaign'
import { GetCampaignSquads, GetSquadsPoints, GetUserPoints } from '../campaignOperations'
import { selectCampaignLeaderboard, selectOwnSquad, selectSquadsRanked } from '../campaignSelectors'
import { CarouselStandings, shownStandings } from './CarouselStandings'

interface LeaderboardPageProps {
  campaign: Campaign
  onTap: () => void
}

/** Who of the team is in front. */
export function IndividualLeaderboardCarouselPage({ campaign, onTap }: LeaderboardPageProps) {
  const dispatch = useAppDispatch()
  const period = campaignPeriod(campaign)
  const leaderboard = useAppSelector((state) => selectCampaignLeaderboard(state, campaign))
  const uid = useAppSelector(({ auth }) => auth.userId)
  const hasFailed = useFailure(GetSummaries.pendingId(period)) !== undefined
  const shown = leaderboard && shownStandings(leaderboard, (entry) => entry.uid === uid)
  const people = usePeople(shown?.map((entry) => entry.uid) ?? [])
  const load = () => void dispatch(GetSummaries(period))
  useOnShow(load, campaign.id)
  return (
    <CarouselStandings
      title="Leaderboard"
      standings={shown?.map(({ uid: id, rank, points }, index) => ({
        id,
        rank,
        name: people[index] && displayName(people[index]),
        points,
        isOwn: id === uid,
      }))}
      hasFailed={hasFailed}
      onRetry={load}
      emptyText="Earn points to climb the leaderboard!"
      onTap={onTap}
    />
  )
}

/** Which squad is in front. */
export function SquadLeaderboardCarouselPage({ campaign, onTap }: LeaderboardPageProps) {
  const dispatch = useAppDispatch()
  const { id: campaignId } = campaign
  const ranked = useAppSelector((state) => selectSquadsRanked(state, campaignId))
  const ownId = useAppSelector((state) => selectOwnSquad(state, campaignId)?.id)
  const hasFailed = useFailure(GetSquadsPoints, GetCampaignSquads) !== undefined
  const load = () => {
    void dispatch(GetCampaignSquads({ campaignId }))
    void dispatch(GetSquadsPoints({ campaignId }))
  }
  // At first they come with the campaign.
  const isPending = usePending(GetCampaignSquads, GetUserPoints, GetSquadsPoints)
  useOnShow(() => !isPending && load(), campaignId)
  return (
    <CarouselStandings
      title="Squad Leaderboard"
      standings={ranked?.map(({ squad, rank, points }) => ({
        id: squad.id,
        rank,
        name: squad.name,
        points,
        isOwn: squad.id === ownId,
      }))}
      hasFailed={hasFailed}
      onRetry={load}
      emptyText="Add squads to compete with your teammates!"
      onTap={ranked?.length === 0 ? undefined : onTap}
    />
  )
}

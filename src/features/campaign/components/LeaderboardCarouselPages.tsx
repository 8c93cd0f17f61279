import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { GetSummaries } from '../../summaries/summariesOperations'
import { usePeople } from '../../users/usePeople'
import { displayName } from '../../users/user'
import { type Campaign, campaignPeriod } from '../campaign'
import { selectCampaignLeaderboard, selectOwnSquad, selectSquadsRanked } from '../campaignSelectors'
import { useSquadsLoaded } from '../useSquadsLoaded'
import { CarouselStandings, shownStandings } from './CarouselStandings'

interface LeaderboardPageProps {
  campaign: Campaign
  onTap: () => void
}

/** Who of the team is in front. */
export function IndividualLeaderboardCarouselPage({ campaign, onTap }: LeaderboardPageProps) {
  const period = campaignPeriod(campaign)
  const leaderboard = useAppSelector((state) => selectCampaignLeaderboard(state, campaign))
  const uid = useAppSelector(({ auth }) => auth.userId)
  const { failure, reload } = useLoaded(GetSummaries, period)
  const shown = leaderboard && shownStandings(leaderboard, (entry) => entry.uid === uid)
  const people = usePeople(shown?.map((entry) => entry.uid) ?? [])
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
      hasFailed={failure !== undefined}
      onRetry={reload}
      emptyText="Earn points to climb the leaderboard!"
      onTap={onTap}
    />
  )
}

/** Which squad is in front. */
export function SquadLeaderboardCarouselPage({ campaign, onTap }: LeaderboardPageProps) {
  const { id: campaignId } = campaign
  const ranked = useAppSelector((state) => selectSquadsRanked(state, campaignId))
  const ownId = useAppSelector((state) => selectOwnSquad(state, campaignId)?.id)
  const { failure, reload } = useSquadsLoaded(campaignId)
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
      hasFailed={failure !== undefined}
      onRetry={reload}
      emptyText="Add squads to compete with your teammates!"
      onTap={ranked?.length === 0 ? undefined : onTap}
    />
  )
}

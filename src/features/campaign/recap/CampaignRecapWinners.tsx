import { formatGrouped } from '../../../lib/numbers'
import { useAppSelector } from '../../../store/hooks'
import { allOf, useLoaded } from '../../../store/useLoaded'
import { GetSummaries } from '../../summaries/summariesOperations'
import { type Campaign, campaignPeriod } from '../campaign'
import { GetSquadLeaderboards } from '../campaignOperations'
import {
  type SquadStanding,
  selectCampaignLeaderboard,
  selectCampaignSquads,
  selectSquadsRanked,
} from '../campaignSelectors'
import { useSquadsLoaded } from '../useSquadsLoaded'
import { CampaignIndividualPodium } from './CampaignIndividualPodium'
import styles from './CampaignRecapWinners.module.css'
import { RecapSection } from './RecapSection'
import { podiumOf } from './recap'

/** Where the squads ended, and who the best three were. */
export function CampaignRecapWinners({ campaign }: { campaign: Campaign }) {
  const { id: campaignId } = campaign
  const squads = useAppSelector((state) => selectSquadsRanked(state, campaignId))
  const leaderboard = useAppSelector((state) => selectCampaignLeaderboard(state, campaign))
  const squadOf = useSquadNames(campaignId)
  const loaded = allOf(useSquadsLoaded(campaignId), useLoaded(GetSummaries, campaignPeriod(campaign)))
  return (
    <RecapSection isLoaded={squads !== undefined && leaderboard !== undefined} {...loaded}>
      <CampaignSquadsResults squads={squads ?? []} />
      <CampaignIndividualPodium
        podium={podiumOf(leaderboard ?? []).map((entry) => ({ ...entry, squadName: squadOf(entry.uid) }))}
      />
    </RecapSection>
  )
}

/** Names the squads for which people took part: since then they may have changed. */
function useSquadNames(campaignId: number) {
  const squads = useAppSelector((state) => selectCampaignSquads(state, campaignId))
  const boards = useAppSelector(({ campaign }) => campaign.squadsLeaderboards[campaignId])
  useLoaded(
    GetSquadLeaderboards,
    squads !== undefined && { campaignId, squadIds: squads.map(({ id }) => id) },
  )
  const areKnown = squads?.every(({ id }) => boards?.[id])
  return (uid: number) =>
    squads?.find(({ id }) => boards?.[id]?.some(({ userId }) => userId === uid))?.name ??
    (areKnown ? 'No Squad' : '')
}

const CampaignSquadsResults = ({ squads }: { squads: readonly SquadStanding[] }) => (
  <section>
    <h2 className={styles.title}>Squad Results</h2>
    <ol className={styles.squads}>
      {squads.map(({ squad, rank, points }) => (
        <li key={squad.id} className={styles.squad}>
          <span className={styles.rank}>{rank}.</span>
          <span className={styles.name}>{squad.name}</span>
          <span>
            {formatGrouped(points)}
            <small> {points === 1 ? 'pt' : 'pts'}</small>
          </span>
        </li>
      ))}
    </ol>
  </section>
)

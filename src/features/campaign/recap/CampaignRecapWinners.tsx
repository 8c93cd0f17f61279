import { useEffect } from 'react'
import { formatGrouped } from '../../../lib/numbers'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { GetSummaries } from '../../summaries/summariesOperations'
import { type Campaign, campaignPeriod } from '../campaign'
import { GetCampaignSquads, GetSquadLeaderboard, GetSquadsPoints } from '../campaignOperations'
import {
  type SquadStanding,
  selectCampaignLeaderboard,
  selectCampaignSquads,
  selectSquadsRanked,
} from '../campaignSelectors'
import { CampaignIndividualPodium } from './CampaignIndividualPodium'
import styles from './CampaignRecapWinners.module.css'
import { RecapSection } from './RecapSection'
import { podiumOf } from './recap'

/** Where the squads ended, and who the best three were. */
export function CampaignRecapWinners({ campaign }: { campaign: Campaign }) {
  const dispatch = useAppDispatch()
  const period = campaignPeriod(campaign)
  const { id: campaignId } = campaign
  const squads = useAppSelector((state) => selectSquadsRanked(state, campaignId))
  const leaderboard = useAppSelector((state) => selectCampaignLeaderboard(state, campaign))
  const squadOf = useSquadNames(campaignId)
  return (
    <RecapSection
      isLoaded={squads !== undefined && leaderboard !== undefined}
      operations={[GetCampaignSquads, GetSquadsPoints, GetSummaries.pendingId(period)]}
      load={() => {
        void dispatch(GetCampaignSquads({ campaignId }))
        void dispatch(GetSquadsPoints({ campaignId }))
        void dispatch(GetSummaries(period))
      }}
    >
      <CampaignSquadsResults squads={squads ?? []} />
      <CampaignIndividualPodium
        podium={podiumOf(leaderboard ?? []).map((entry) => ({ ...entry, squadName: squadOf(entry.uid) }))}
      />
    </RecapSection>
  )
}

/** Names the squads for which people took part: since then they may have changed. */
function useSquadNames(campaignId: number) {
  const dispatch = useAppDispatch()
  const squads = useAppSelector((state) => selectCampaignSquads(state, campaignId))
  const boards = useAppSelector(({ campaign }) => campaign.squadsLeaderboards[campaignId])
  useEffect(() => {
    for (const { id: squadId } of squads ?? []) void dispatch(GetSquadLeaderboard({ campaignId, squadId }))
  }, [dispatch, squads, campaignId])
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
            <small> pts</small>
          </span>
        </li>
      ))}
    </ol>
  </section>
)

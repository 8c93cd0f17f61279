import { useEffect } from 'react'
import { hourMinutesDecimal } from '../../../lib/durations'
import { formatThousandMillion, ordinal } from '../../../lib/numbers'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import type { Campaign } from '../../campaign/campaign'
import { GetCampaignSquads, GetSquadLeaderboard, GetSquadsPoints } from '../../campaign/campaignOperations'
import {
  selectActiveCampaign,
  selectCampaignResults,
  selectOwnSquad,
  selectSquadLeaderboard,
  selectSquadsRanked,
} from '../../campaign/campaignSelectors'
import { FittedValue } from './MetricValueText'
import SquadsStatsLineChart from './SquadsStatsLineChart'
import styles from './SquadsTrainingTile.module.css'
import { SummaryStatsBar } from './SummaryStatsBar'

/** How the squads of the campaign under way do, and the user's own. */
export default function SquadsTrainingTile() {
  const campaign = useAppSelector(selectActiveCampaign)
  const ofCampaign = campaign !== undefined && { campaignId: campaign.id }
  useLoaded(GetCampaignSquads, ofCampaign)
  useLoaded(GetSquadsPoints, ofCampaign)
  if (!campaign) return null
  return (
    <div className={styles.tile}>
      <SquadsStatsLineChart campaign={campaign} metric="points" />
      <OwnSquad campaign={campaign} />
    </div>
  )
}

function OwnSquad({ campaign: { id: campaignId } }: { campaign: Campaign }) {
  const dispatch = useAppDispatch()
  const squadId = useAppSelector((state) => selectOwnSquad(state, campaignId)?.id)
  const standing = useAppSelector((state) =>
    selectSquadsRanked(state, campaignId)?.find(({ squad }) => squad.id === squadId),
  )
  const board = useAppSelector((state) => selectSquadLeaderboard(state, campaignId, squadId ?? 0, 'points'))
  // With every change of the points, those of the squad have changed as well.
  const points = useAppSelector((state) => selectCampaignResults(state, campaignId).squadsPoints)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same
  useEffect(() => {
    if (squadId !== undefined) void dispatch(GetSquadLeaderboard({ campaignId, squadId }))
  }, [dispatch, campaignId, squadId, points])
  if (!standing) return null
  const text = (value: string | undefined = '-') => <FittedValue value={value} />
  return (
    <section className={styles.squad}>
      <h3 className={styles.heading}>
        Your Squad <span>{ordinal(standing.rank)}</span>
      </h3>
      <p className={styles.name}>{standing.squad.name}</p>
      <SummaryStatsBar
        stats={{
          Points: text(board && formatThousandMillion(board.totalPoints)),
          'Active Time': text(board && hourMinutesDecimal(board.activeTime)),
          Distance: text(board && formatThousandMillion(board.distance)),
        }}
      />
    </section>
  )
}

import { hourMinutesDecimal } from '../../../lib/durations'
import { formatThousandMillion, ordinal } from '../../../lib/numbers'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import type { Campaign } from '../../campaign/campaign'
import { GetSquadLeaderboard } from '../../campaign/campaignOperations'
import {
  selectActiveCampaign,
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
  if (!campaign) return null
  return (
    <div className={styles.tile}>
      <SquadsStatsLineChart campaign={campaign} metric="points" />
      <OwnSquad campaign={campaign} />
    </div>
  )
}

function OwnSquad({ campaign: { id: campaignId } }: { campaign: Campaign }) {
  const squadId = useAppSelector((state) => selectOwnSquad(state, campaignId)?.id)
  const standing = useAppSelector((state) =>
    selectSquadsRanked(state, campaignId)?.find(({ squad }) => squad.id === squadId),
  )
  const board = useAppSelector((state) => selectSquadLeaderboard(state, campaignId, squadId ?? 0, 'points'))
  useLoaded(GetSquadLeaderboard, squadId !== undefined && { campaignId, squadId })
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

import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { LongColumn } from '../../../design/views/LongColumn'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { GetCampaignSquads } from '../../campaign/campaignOperations'
import { selectActiveCampaign } from '../../campaign/campaignSelectors'
import { ListUsersSquadMemberships } from '../../memberships/membershipsOperations'
import { LeaderboardAthleteTile } from '../../summaries/components/LeaderboardAthleteTile'
import type { LeaderboardRankedEntry } from '../../summaries/leaderboard'
import type { SummariesPeriod } from '../../summaries/summaries'
import { GetSummaries } from '../../summaries/summariesOperations'
import { usePeople } from '../../users/usePeople'
import { selectLeaderboard } from '../leaderboardSelectors'
import type { SummaryMetric } from '../metrics'
import { dayBefore } from '../periods'
import styles from './Leaderboard.module.css'
import { MetricValueText } from './MetricValueText'

interface LeaderboardProps {
  period: SummariesPeriod
  metric: SummaryMetric
  /** How many of the first are shown; otherwise all. */
  shown?: number | undefined
  onUserTap?: ((uid: number) => void) | undefined
}

/** The team's athletes by what they trained in a period, with the signed-in user once more on top. */
export function Leaderboard({ period, metric, shown, onUserTap }: LeaderboardProps) {
  const campaign = useAppSelector(selectActiveCampaign)
  const earlier = dayBefore(period, campaign, useToday())
  const leaderboard = useAppSelector((state) => selectLeaderboard(state, { period, earlier, metric }))
  const { failure, reload } = useLoaded(GetSummaries, period)
  useLoaded(GetSummaries, earlier ?? false)
  // While places are compared, rows name the squads.
  const campaignId = earlier && campaign?.id
  useLoaded(GetCampaignSquads, campaignId !== undefined && { campaignId })
  if (!leaderboard || leaderboard.length === 0)
    return (
      <div className={styles.middle}>
        {leaderboard ? (
          <HXEmptyState message="No workouts recorded. Log your workout and be the first on the board!" />
        ) : (
          <HXLoadingState failure={failure} onRetry={reload} />
        )}
      </div>
    )
  return (
    // In another order it begins with the first few again.
    <LeaderboardRows
      key={metric}
      campaignId={campaignId}
      entries={leaderboard}
      metric={metric}
      shown={shown}
      onUserTap={onUserTap}
    />
  )
}

interface LeaderboardRowsProps extends Omit<LeaderboardProps, 'period'> {
  /** Names the squads for which they compete in it. */
  campaignId?: number | undefined
  /** The best first. */
  entries: readonly LeaderboardRankedEntry[]
}

/** So many rows are drawn together, and load together who stands there. */
const partSize = 20

export function LeaderboardRows({ entries, shown, ...shared }: LeaderboardRowsProps) {
  const uid = useAppSelector(({ auth }) => auth.userId)
  const own = entries.find((entry) => entry.uid === uid)
  const count = shown ?? entries.length
  const parts = Array.from({ length: Math.ceil(count / partSize) }, (_, part) => part * partSize)
  return (
    <div className={shown ? styles.shortBoard : styles.board}>
      {own && (
        <ul className={styles.own}>
          <LeaderboardPart entries={[own]} {...shared} />
        </ul>
      )}
      <LongColumn
        rows={parts}
        keyOf={(start) => start}
        usualHeight={partSize * 65}
        draw={(start) => (
          <ol start={start + 1}>
            <LeaderboardPart entries={entries.slice(start, Math.min(start + partSize, count))} {...shared} />
          </ol>
        )}
      />
    </div>
  )
}

type LeaderboardPartProps = Omit<LeaderboardRowsProps, 'shown'>

/** Loads who stands there, and the squads to which they belong by now. */
function LeaderboardPart({ campaignId, entries, metric, onUserTap }: LeaderboardPartProps) {
  const userIds = entries.map(({ uid }) => uid)
  usePeople(userIds)
  useLoaded(ListUsersSquadMemberships, campaignId !== undefined && { userIds })
  return entries.map(({ uid, rank, rankChange, ...totals }) => (
    <li key={uid}>
      <LeaderboardAthleteTile
        uid={uid}
        rank={rank}
        rankChange={rankChange}
        campaignId={campaignId}
        value={<MetricValueText metric={metric} total={totals[metric]} />}
        onTap={onUserTap}
      />
    </li>
  ))
}

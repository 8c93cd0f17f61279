import { useEffect, useState } from 'react'
import { useElement } from '../../../design/useElement'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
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

/** So many rows are drawn at first, and as many more whenever their end is near. */
const step = 50

export function LeaderboardRows({ entries, shown, ...shared }: LeaderboardRowsProps) {
  const uid = useAppSelector(({ auth }) => auth.userId)
  const [drawn, setDrawn] = useState(step)
  const [nearEnd, ref] = useElement()
  useEffect(() => {
    if (!nearEnd) return
    const observer = new IntersectionObserver(
      (changes) => changes.at(-1)?.isIntersecting && setDrawn(drawn + step),
    )
    observer.observe(nearEnd)
    return () => observer.disconnect()
  }, [nearEnd, drawn])
  const own = entries.find((entry) => entry.uid === uid)
  const inSight = entries.slice(0, shown ?? drawn)
  const parts = Array.from({ length: Math.ceil(inSight.length / step) }, (_, part) => part * step)
  return (
    <div className={styles.board}>
      {own && (
        <ul className={styles.own}>
          <LeaderboardPart entries={[own]} {...shared} />
        </ul>
      )}
      <ol>
        {parts.map((start) => (
          <LeaderboardPart key={start} entries={inSight.slice(start, start + step)} {...shared} />
        ))}
      </ol>
      {shown === undefined && drawn < entries.length && <div ref={ref} className={styles.nearEnd} />}
    </div>
  )
}

type LeaderboardPartProps = Omit<LeaderboardRowsProps, 'shown'>

/** Rows that are drawn together. They load who stands there, and the squads to which they belong by now. */
function LeaderboardPart({ campaignId, entries, metric, onUserTap }: LeaderboardPartProps) {
  const userIds = entries.map(({ uid }) => uid)
  usePeople(userIds)
  useLoaded(ListUsersSquadMemberships, campaignId !== undefined && { userIds })
  return entries.map(({ uid, rank, rankChange, ...totals }) => (
    <li key={uid} className={styles.row}>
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

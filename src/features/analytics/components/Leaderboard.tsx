import { useEffect, useState } from 'react'
import { useElement } from '../../../design/useElement'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { LeaderboardAthleteTile } from '../../summaries/components/LeaderboardAthleteTile'
import type { LeaderboardRankedEntry } from '../../summaries/leaderboard'
import type { SummariesPeriod } from '../../summaries/summaries'
import { GetSummaries } from '../../summaries/summariesOperations'
import type { User } from '../../users/user'
import { selectLeaderboard } from '../leaderboardSelectors'
import type { SummaryMetric } from '../metrics'
import styles from './Leaderboard.module.css'
import { MetricValueText } from './MetricValueText'

interface LeaderboardProps {
  period: SummariesPeriod
  metric: SummaryMetric
  /** How many of the first are shown; otherwise all. */
  shown?: number | undefined
  onUserTap?: ((user: User) => void) | undefined
}

/** The team's athletes by what they trained in a period, with the signed-in user once more on top. */
export function Leaderboard({ period, metric, shown, onUserTap }: LeaderboardProps) {
  const dispatch = useAppDispatch()
  const leaderboard = useAppSelector((state) => selectLeaderboard(state, period, metric))
  const failure = useFailure(GetSummaries.pendingId(period))
  if (!leaderboard || leaderboard.length === 0)
    return (
      <div className={styles.middle}>
        {leaderboard ? (
          <HXEmptyState message="No workouts recorded. Log your workout and be the first on the board!" />
        ) : (
          <HXLoadingState failure={failure} onRetry={() => void dispatch(GetSummaries(period))} />
        )}
      </div>
    )
  return <LeaderboardRows entries={leaderboard} metric={metric} shown={shown} onUserTap={onUserTap} />
}

interface LeaderboardRowsProps extends Omit<LeaderboardProps, 'period'> {
  /** The best first. */
  entries: readonly LeaderboardRankedEntry[]
}

/** So many rows are drawn at first, and as many more whenever their end is near. */
const step = 50

export function LeaderboardRows({ entries, metric, shown, onUserTap }: LeaderboardRowsProps) {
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
  const own = entries.find(({ user }) => user.id === uid)
  const row = ({ user, rank, rankChange, squadName, ...totals }: LeaderboardRankedEntry) => (
    <LeaderboardAthleteTile
      user={user}
      rank={rank}
      rankChange={rankChange}
      squadName={squadName}
      value={<MetricValueText metric={metric} total={totals[metric]} />}
      onTap={onUserTap}
    />
  )
  return (
    <div className={styles.board}>
      {own && <div className={styles.own}>{row(own)}</div>}
      <ol>
        {entries.slice(0, shown ?? drawn).map((entry) => (
          <li key={entry.user.id} className={styles.row}>
            {row(entry)}
          </li>
        ))}
      </ol>
      {shown === undefined && drawn < entries.length && <div ref={ref} className={styles.nearEnd} />}
    </div>
  )
}

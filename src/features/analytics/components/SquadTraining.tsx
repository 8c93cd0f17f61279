import { useState } from 'react'
import { IconButton } from '../../../design/buttons/IconButton'
import { BackIcon, ForwardIcon } from '../../../design/icons'
import { useSwipe } from '../../../design/useSwipe'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { PullToRefresh } from '../../../design/views/PullToRefresh'
import { ordinal } from '../../../lib/numbers'
import { counted } from '../../../lib/texts'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { refresh, useLoaded } from '../../../store/useLoaded'
import type { Campaign } from '../../campaign/campaign'
import { GetSquadLeaderboard } from '../../campaign/campaignOperations'
import {
  type SquadMetric,
  type SquadStanding,
  selectSquadLeaderboard,
} from '../../campaign/campaignSelectors'
import { offeredMetrics, type SummaryMetric } from '../metrics'
import { LeaderboardRows } from './Leaderboard'
import SquadsStatsLineChart from './SquadsStatsLineChart'
import styles from './SquadTraining.module.css'
import { SummaryMetricTabs } from './SummaryMetricTabs'

const squadMetrics: Readonly<Record<SummaryMetric, SquadMetric>> = {
  points: 'points',
  time: 'activeTime',
  distance: 'distance',
  workoutsCount: 'points',
}

interface SquadTrainingProps {
  campaign: Campaign
  standing: SquadStanding
  hasPrevious: boolean
  hasNext: boolean
  /** To the squad before this one (−1) or after it (1). */
  onStep: (step: -1 | 1) => void
  onUserTap: (uid: number) => void
}

/** One squad among the others, and its athletes. */
export function SquadTraining(props: SquadTrainingProps) {
  const { campaign, standing, hasPrevious, hasNext, onStep, onUserTap } = props
  const { squad, rank } = standing
  const dispatch = useAppDispatch()
  const [metric, setMetric] = useState<SummaryMetric>('points')
  const [direction, setDirection] = useState<-1 | 1>()
  const board = useAppSelector((state) =>
    selectSquadLeaderboard(state, campaign.id, squad.id, squadMetrics[metric]),
  )
  const { failure, reload } = useLoaded(GetSquadLeaderboard, { campaignId: campaign.id, squadId: squad.id })

  const step = (to: -1 | 1) => {
    if (!(to < 0 ? hasPrevious : hasNext)) return
    setDirection(to)
    onStep(to)
  }
  const swipe = useSwipe(step)
  const members = board?.members ?? []
  const entries = members.map(({ userId: uid, activeTime: time, ...member }) => ({
    ...member,
    uid,
    time,
    workoutsCount: 0,
  }))
  return (
    <PullToRefresh label="Squads Training" onRefresh={() => dispatch(refresh())}>
      <div className={styles.content}>
        <div className={styles.top}>
          <SummaryMetricTabs
            metrics={offeredMetrics(true)}
            totals={
              board && {
                points: board.totalPoints,
                time: board.activeTime,
                distance: board.distance,
                workoutsCount: 0,
              }
            }
            selectedMetric={metric}
            onMetricTap={setMetric}
          />
          <SquadsStatsLineChart campaign={campaign} metric={squadMetrics[metric]} />
        </div>
        <section className={styles.page} aria-label={squad.name} {...swipe}>
          <header className={styles.header}>
            <div className={styles.squad}>
              <h2 className={styles.name}>{squad.name}</h2>
              <p>{board ? counted(members.length, 'Athlete', 'Athletes') : '…'}</p>
            </div>
            {hasPrevious && (
              <IconButton color="primary" aria-label="Previous squad" onClick={() => step(-1)}>
                <BackIcon />
              </IconButton>
            )}
            <span className={styles.rank}>{ordinal(rank)}</span>
            {hasNext ? (
              <IconButton color="primary" aria-label="Next squad" onClick={() => step(1)}>
                <ForwardIcon />
              </IconButton>
            ) : (
              <span className={styles.noButton} />
            )}
          </header>
          <div key={squad.id} className={direction && (direction > 0 ? styles.fromRight : styles.fromLeft)}>
            {board ? (
              <LeaderboardRows key={metric} entries={entries} metric={metric} onUserTap={onUserTap} />
            ) : (
              <div className={styles.middle}>
                <HXLoadingState failure={failure} onRetry={reload} />
              </div>
            )}
          </div>
        </section>
      </div>
    </PullToRefresh>
  )
}

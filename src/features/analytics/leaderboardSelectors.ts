import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { type LeaderboardRankedEntry, leaderboardOf } from '../summaries/leaderboard'
import type { SummariesPeriod } from '../summaries/summaries'
import { selectSummaries } from '../summaries/summariesSelectors'
import type { SummaryMetric } from './metrics'

interface Board {
  readonly period: SummariesPeriod
  /** Where it is known, entries tell who has moved since. */
  readonly earlier: SummariesPeriod | undefined
  readonly metric: SummaryMetric
}

/** The team's athletes by what they trained in a period, the best first; nothing until that was loaded. */
export const selectLeaderboard: (
  state: AppState,
  board: Board,
) => readonly LeaderboardRankedEntry[] | undefined = createSelector(
  (state: AppState, { period }: Board) => selectSummaries(state, period),
  (state: AppState, { earlier }: Board) => earlier && selectSummaries(state, earlier),
  (_: AppState, { metric }: Board) => metric,
  (summaries, earlier = [], metric) => {
    if (!summaries) return undefined
    const ranksBefore = new Map(leaderboardOf(earlier, metric).map(({ uid, rank }) => [uid, rank]))
    return leaderboardOf(summaries, metric).map((entry): LeaderboardRankedEntry => {
      const before = ranksBefore.get(entry.uid)
      return before === undefined ? entry : { ...entry, rankChange: Math.sign(before - entry.rank) }
    })
  },
)

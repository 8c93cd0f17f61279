import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { type LeaderboardRankedEntry, leaderboardOf } from '../summaries/leaderboard'
import type { SummariesPeriod } from '../summaries/summaries'
import { selectSummaries } from '../summaries/summariesSelectors'
import type { SummaryMetric } from './metrics'
import { dayBefore } from './periods'

/** What the day before is compared with: nothing where places aren't compared. */
function selectEarlier(state: AppState, period: SummariesPeriod) {
  const earlier = dayBefore(period, selectActiveCampaign(state))
  return earlier && selectSummaries(state, earlier)
}

/** The campaign whose squads a board names; none where places aren't compared. */
export function selectComparedCampaign(state: AppState, period: SummariesPeriod): number | undefined {
  const campaign = selectActiveCampaign(state)
  return campaign && dayBefore(period, campaign) && campaign.id
}

/** The team's athletes by what they trained in a period, the best first; nothing until that was loaded. */
export const selectLeaderboard: (
  state: AppState,
  period: SummariesPeriod,
  metric: SummaryMetric,
) => readonly LeaderboardRankedEntry[] | undefined = createSelector(
  selectSummaries,
  selectEarlier,
  (_: AppState, _period: SummariesPeriod, metric: SummaryMetric) => metric,
  (summaries, earlier = [], metric) => {
    if (!summaries) return undefined
    const ranksBefore = new Map(leaderboardOf(earlier, metric).map(({ uid, rank }) => [uid, rank]))
    return leaderboardOf(summaries, metric).map((entry): LeaderboardRankedEntry => {
      const before = ranksBefore.get(entry.uid)
      return before === undefined ? entry : { ...entry, rankChange: Math.sign(before - entry.rank) }
    })
  },
)

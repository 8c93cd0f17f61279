import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectActiveCampaign, selectCampaignSquads } from '../campaign/campaignSelectors'
import { type LeaderboardRankedEntry, leaderboardOf, squadNameOf } from '../summaries/leaderboard'
import type { SummariesPeriod } from '../summaries/summaries'
import { selectSummaries } from '../summaries/summariesSelectors'
import type { SummaryMetric } from './metrics'
import { dayBefore } from './periods'

/** What the day before is compared with: nothing where places aren't compared. */
function selectEarlier(state: AppState, period: SummariesPeriod) {
  const earlier = dayBefore(period, selectActiveCampaign(state))
  return earlier && selectSummaries(state, earlier)
}

/** The squads that a board names; none where places aren't compared. */
function selectNamedSquads(state: AppState, period: SummariesPeriod) {
  const campaign = selectActiveCampaign(state)
  return campaign && dayBefore(period, campaign) ? selectCampaignSquads(state, campaign.id) : undefined
}

/** The team's athletes by what they trained in a period, the best first; nothing until that was loaded. */
export const selectLeaderboard: (
  state: AppState,
  period: SummariesPeriod,
  metric: SummaryMetric,
) => readonly LeaderboardRankedEntry[] | undefined = createSelector(
  selectSummaries,
  selectEarlier,
  selectNamedSquads,
  ({ users }: AppState) => users,
  ({ memberships }: AppState) => memberships.usersSquadMemberships,
  (_: AppState, _period: SummariesPeriod, metric: SummaryMetric) => metric,
  (summaries, earlier, squads, users, memberships, metric) => {
    if (!summaries) return undefined
    const ranksBefore = new Map(
      leaderboardOf(earlier ?? [], users, metric).map(({ user, rank }) => [user.id, rank]),
    )
    return leaderboardOf(summaries, users, metric).map((entry): LeaderboardRankedEntry => {
      const before = ranksBefore.get(entry.user.id)
      return {
        ...entry,
        ...(before !== undefined && { rankChange: Math.sign(before - entry.rank) }),
        ...(squads && { squadName: squadNameOf(entry.user, squads, memberships) }),
      }
    })
  },
)

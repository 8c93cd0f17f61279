import { now } from '../../lib/now'
import { load } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { noTeam } from '../groups/group'
import { type SummariesPeriod, summariesKey } from './summaries'

/** Loads what was trained in a period. */
export const GetSummaries = load(
  'GetSummaries',
  async (period: SummariesPeriod, { state, services }) => {
    const groupId = state.groups.selectedGroup
    const campaignId = period.campaignId ?? state.campaign.teams[groupId ?? noTeam]?.active?.id
    return { groupId, summaries: await services.workouts.getSummaries({ ...period, groupId, campaignId }) }
  },
  { pendingId: (period) => `GetSummaries-${summariesKey(period)}`, scope: 'team' },
)

/** Loads again what is loaded of the selected team, but for periods that are over: those are loaded when they are shown. */
export const reloadSummaries = () => (dispatch: AppDispatch, getState: () => AppState) => {
  const { summaries, groups } = getState()
  for (const { period } of Object.values(summaries[groups.selectedGroup ?? noTeam] ?? {}))
    if (period.range.end >= now()) void dispatch(GetSummaries(period))
}

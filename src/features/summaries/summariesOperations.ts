import { operation } from '../../store/operation'
import { noTeam } from '../groups/group'
import { ListUsers } from '../users/usersOperations'
import { type SummariesPeriod, summariesKey } from './summaries'

/** Loads what was trained in a period. */
export const GetSummaries = operation(
  'GetSummaries',
  async (period: SummariesPeriod, { state, services, dispatch }) => {
    const groupId = state.groups.selectedGroup
    const campaignId = period.campaignId ?? state.campaign.teams[groupId ?? noTeam]?.active?.id
    const summaries = await services.workouts.getSummaries({ ...period, groupId, campaignId })
    void dispatch(ListUsers({ userIds: [...new Set(summaries.map(({ uid }) => uid))] }))
    return { groupId, summaries }
  },
  { pendingId: (period) => `GetSummaries-${summariesKey(period)}`, scope: 'team', failure: 'page' },
)

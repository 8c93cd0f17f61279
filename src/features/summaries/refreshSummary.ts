import type { AppState } from '../../app/state'
import type { AppDispatch } from '../../store/types'
import { GetCampaignSquads, GetSquadsPoints } from '../campaign/campaignOperations'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import type { SummariesPeriod } from '../campaign/summaries/summaries'
import { GetSummaries } from '../campaign/summaries/summariesOperations'
import { selectGroupUserIds } from '../groups/groupsSelectors'
import { ListUnansweredQuestions, refreshJournal } from '../journal/journalsOperations'
import { ListUsersSquadMemberships } from '../memberships/membershipsOperations'
import { signedIn } from '../users/usersOperations'
import { currentRange } from '../workouts/timeSeries'
import { dayBefore, freshPeriod } from './periods'

/** Loads what the team trained in a period and, where places are compared, how it stood the day before. */
export const loadLeaderboard =
  (period: SummariesPeriod) => (dispatch: AppDispatch, getState: () => AppState) => {
    const earlier = dayBefore(period, selectActiveCampaign(getState()))
    return Promise.all([period, ...(earlier ? [earlier] : [])].map((each) => dispatch(GetSummaries(each))))
  }

/** Loads what the analytics tab shows. */
export const refreshSummary = () => (dispatch: AppDispatch, getState: () => AppState) => {
  const state = getState()
  const campaign = selectActiveCampaign(state)
  const { id: uid } = signedIn(state)
  const loads: Promise<unknown>[] = [
    dispatch(GetSummaries({ time: 'last30Days', range: currentRange('last30Days'), uid })),
    dispatch(refreshJournal()),
    dispatch(ListUnansweredQuestions()),
  ]
  if (state.groups.selectedGroup !== undefined)
    loads.push(dispatch(loadLeaderboard(freshPeriod(campaign, 'last7Days'))))
  if (campaign) {
    const { id: campaignId } = campaign
    loads.push(
      dispatch(ListUsersSquadMemberships({ userIds: selectGroupUserIds(state) })),
      dispatch(GetCampaignSquads({ campaignId })),
      dispatch(GetSquadsPoints({ campaignId })),
    )
  }
  return Promise.all(loads)
}

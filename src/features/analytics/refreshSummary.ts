import { now } from '../../lib/now'
import { loadIfOld } from '../../store/asked'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { GetCampaignSquads, GetSquadsPoints } from '../campaign/campaignOperations'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { ListUnansweredQuestions, refreshJournal } from '../journal/journalsOperations'
import type { SummariesPeriod } from '../summaries/summaries'
import { GetSummaries } from '../summaries/summariesOperations'
import { currentRange } from '../timeSeries/timeSeries'
import { signedIn } from '../users/usersOperations'
import { dayBefore, freshPeriod } from './periods'

/** Loads what the team trained in a period and, where places are compared, how it stood the day before. */
export const loadLeaderboard =
  (period: SummariesPeriod) => (dispatch: AppDispatch, getState: () => AppState) => {
    const earlier = dayBefore(period, selectActiveCampaign(getState()))
    const periods = earlier ? [period, earlier] : [period]
    return Promise.all(periods.map((each) => dispatch(loadIfOld(GetSummaries, each))))
  }

/** Loads the squads of a campaign with their points. */
export const loadSquads = (campaignId: number) => (dispatch: AppDispatch) =>
  Promise.all([
    dispatch(loadIfOld(GetCampaignSquads, { campaignId })),
    dispatch(loadIfOld(GetSquadsPoints, { campaignId })),
  ])

/** Loads what the analytics tab shows, but for the readiness, whose tile does so. */
export const refreshSummary = () => (dispatch: AppDispatch, getState: () => AppState) => {
  const state = getState()
  const campaign = selectActiveCampaign(state)
  const { id: uid } = signedIn(state)
  const loads: unknown[] = [
    dispatch(loadIfOld(GetSummaries, { time: 'last30Days', range: currentRange('last30Days'), uid })),
    dispatch(refreshJournal(uid)),
    dispatch(loadIfOld(ListUnansweredQuestions, undefined)),
  ]
  if (state.groups.selectedGroup !== undefined)
    loads.push(dispatch(loadLeaderboard(freshPeriod(campaign, 'last7Days', now()))))
  if (campaign) loads.push(dispatch(loadSquads(campaign.id)))
  return Promise.all(loads)
}

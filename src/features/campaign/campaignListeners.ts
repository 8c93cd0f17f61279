import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { selectCurrentUser } from '../auth/authSelectors'
import { CreateComment, DeleteComment } from '../comments/commentsOperations'
import { onTeamSelected } from '../groups/onTeamSelected'
import { BatchCreateResponses, CreateJournalResponse } from '../journal/journalsOperations'
import { LikeAction } from '../likes/likesOperations'
import { CreateSquad } from '../squads/squadsOperations'
import { weekOf } from '../summaries/summaries'
import { GetSummaries } from '../summaries/summariesOperations'
import { selectSummaries } from '../summaries/summariesSelectors'
import { CreateWorkout, DeleteWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import { timeRange } from './campaign'
import { GetActiveAndAdjacentCampaigns, GetCampaignSquads, GetUserPoints } from './campaignOperations'
import { selectActiveCampaign } from './campaignSelectors'

const earnsAtOnce = isAnyOf(CreateWorkout.fulfilled, UpdateWorkout.fulfilled, DeleteWorkout.fulfilled)
const earns = isAnyOf(
  LikeAction.fulfilled,
  CreateComment.fulfilled,
  DeleteComment.fulfilled,
  CreateJournalResponse.fulfilled,
  BatchCreateResponses.fulfilled,
)

/** Several hearts in a row are counted together. */
const pause = 500

export const campaignListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetActiveAndAdjacentCampaigns({ groupId })))

  listen({
    actionCreator: GetActiveAndAdjacentCampaigns.fulfilled,
    effect: (_, { dispatch, getState }) => reloadTraining(dispatch, getState()),
  })

  // Only the gateway counts points, so they are loaded again after all that earns some.
  listen({
    matcher: earnsAtOnce,
    effect: (_, { dispatch, getState }) => reloadPoints(dispatch, getState()),
  })
  listen({
    matcher: earns,
    async effect(_, { dispatch, getState, cancelActiveListeners, delay }) {
      if (!selectActiveCampaign(getState())) return
      cancelActiveListeners()
      await delay(pause)
      reloadPoints(dispatch, getState())
    },
  })

  // A new squad competes from now on.
  listen({
    actionCreator: CreateSquad.fulfilled,
    effect(_, { dispatch, getState }) {
      const campaign = selectActiveCampaign(getState())
      if (campaign) void dispatch(GetCampaignSquads({ campaignId: campaign.id }))
    },
  })
}

function reloadPoints(dispatch: AppDispatch, state: AppState) {
  const campaign = selectActiveCampaign(state)
  const user = selectCurrentUser(state)
  if (!campaign || !user) return
  void dispatch(GetUserPoints({ campaignId: campaign.id, uid: user.id }))
  reloadTraining(dispatch, state)
}

/** Loads again what is on the screens. */
function reloadTraining(dispatch: AppDispatch, state: AppState) {
  const campaign = selectActiveCampaign(state)
  const user = selectCurrentUser(state)
  if (!campaign || !user) return
  const { id: campaignId } = campaign
  const whole = { time: 'campaign', range: timeRange(campaign), campaignId } as const
  const periods = [whole, { ...whole, uid: user.id }, weekOf(user.id, campaignId)]
  for (const period of periods) if (selectSummaries(state, period)) void dispatch(GetSummaries(period))
}

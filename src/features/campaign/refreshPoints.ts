import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { CreateComment, DeleteComment } from '../comments/commentsOperations'
import {
  BatchCreateResponses,
  CreateJournalResponse,
  DeleteJournalResponse,
} from '../journal/journalsOperations'
import { LikeAction } from '../likes/likesOperations'
import { ListStreaks } from '../streaks/streaksOperations'
import { reloadSummaries } from '../summaries/summariesOperations'
import { signedIn } from '../users/usersOperations'
import {
  CreateWorkout,
  DeleteWorkout,
  ListLoadManagements,
  UpdateWorkout,
} from '../workouts/workoutsOperations'
import { selectLoadManagements } from '../workouts/workoutsSelectors'
import { GetSquadLeaderboard, GetSquadsPoints, GetUserPoints } from './campaignOperations'
import { selectActiveCampaign, selectOwnSquad } from './campaignSelectors'

// What people do, or take back, changes their points, their streak, their readiness and what they have trained. Only
// the gateway counts all that, so this is the place that says what is loaded again.

const isTraining = isAnyOf(CreateWorkout.fulfilled, UpdateWorkout.fulfilled, DeleteWorkout.fulfilled)
const isCheckIn = isAnyOf(
  CreateJournalResponse.fulfilled,
  BatchCreateResponses.fulfilled,
  DeleteJournalResponse.fulfilled,
)
const isTalk = isAnyOf(LikeAction.fulfilled, CreateComment.fulfilled, DeleteComment.fulfilled)

/** Several hearts in a row are counted together. */
const pause = 500

export const refreshPoints: Listeners = (listen) => {
  // At once: the celebration that follows waits for the board.
  listen({
    matcher: isTraining,
    effect(_, { dispatch, getState }) {
      void dispatch(ListStreaks())
      dispatch(reloadSummaries())
      reloadPoints(dispatch, getState())
      const { id: userId } = signedIn(getState())
      if (selectLoadManagements(getState(), userId)) void dispatch(ListLoadManagements({ userId }))
    },
  })
  listen({ matcher: isCheckIn, effect: (_, { dispatch }) => void dispatch(ListStreaks()) })
  listen({
    matcher: isAnyOf(isCheckIn, isTalk),
    async effect(_, { dispatch, getState, cancelActiveListeners, delay }) {
      if (!selectActiveCampaign(getState())) return
      cancelActiveListeners()
      await delay(pause)
      dispatch(reloadSummaries())
      reloadPoints(dispatch, getState())
    },
  })
}

function reloadPoints(dispatch: AppDispatch, state: AppState) {
  const campaignId = selectActiveCampaign(state)?.id
  if (campaignId === undefined) return
  void dispatch(GetUserPoints({ campaignId, uid: signedIn(state).id }))
  // The user's squad has earned the points, too.
  void dispatch(GetSquadsPoints({ campaignId }))
  const squadId = selectOwnSquad(state, campaignId)?.id
  if (squadId !== undefined && state.campaign.squadsLeaderboards[campaignId]?.[squadId])
    void dispatch(GetSquadLeaderboard({ campaignId, squadId }))
}

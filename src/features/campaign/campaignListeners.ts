import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { EndMembership, RemoveUserFromGroup, UpdateUserSquad } from '../memberships/membershipsOperations'
import { CreateSquad } from '../squads/squadsOperations'
import { reloadSummaries } from '../summaries/summariesOperations'
import { GetActiveAndAdjacentCampaigns, GetCampaignSquads, GetSquadsPoints } from './campaignOperations'
import { selectActiveCampaign } from './campaignSelectors'
import { refreshPoints } from './refreshPoints'

export const campaignListeners: Listeners = (listen) => {
  refreshPoints(listen)
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetActiveAndAdjacentCampaigns({ groupId })))

  // Summaries have the points of the campaign under way: another campaign has other points.
  listen({
    actionCreator: GetActiveAndAdjacentCampaigns.fulfilled,
    effect(_, { dispatch, getState, getOriginalState }) {
      const [before, active] = [getOriginalState(), getState()].map(selectActiveCampaign)
      if (before?.id !== active?.id) dispatch(reloadSummaries())
    },
  })

  // Squads have what their members have earned, wherever they did.
  listen({
    matcher: isAnyOf(
      CreateSquad.fulfilled,
      UpdateUserSquad.fulfilled,
      EndMembership.fulfilled,
      RemoveUserFromGroup.fulfilled,
    ),
    effect(_, { dispatch, getState }) {
      const campaign = selectActiveCampaign(getState())
      if (!campaign) return
      void dispatch(GetCampaignSquads({ campaignId: campaign.id }))
      void dispatch(GetSquadsPoints({ campaignId: campaign.id }))
    },
  })
}

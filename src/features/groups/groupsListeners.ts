import { isAnyOf, isRejected } from '@reduxjs/toolkit'
import { isWholeNumber } from '../../platform/localStore'
import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { selectCurrentUser } from '../auth/authSelectors'
import { CreateGroupInviteLink } from '../links/linksOperations'
import { CreateGroupMembership, EndMembership } from '../memberships/membershipsOperations'
import { UpdateUserPrimaryGroup } from '../users/usersOperations'
import { CreateGroup, ListGroups } from './groupsOperations'
import { onTeamSelected } from './onTeamSelected'

export const groupsListeners: Listeners<Guest> = (listen) => {
  // The next start on this device opens with the same team.
  onTeamSelected(listen, (groupId, { getState, extra }) => {
    const { userId } = getState().auth
    if (userId) extra.services.localStore.open('selectedGroup', isWholeNumber).set(userId, groupId)
  })

  // A refusal may mean that the user was removed from the team: then the app goes on with another.
  listen({
    predicate: (action) => isRejected(action) && action.error.code === 'permissionDenied',
    effect: (_, { getState, dispatch }) =>
      void (getState().pendingActions[ListGroups.typePrefix] || dispatch(ListGroups())),
  })

  listen({
    actionCreator: CreateGroup.fulfilled,
    effect({ payload: { id } }, { dispatch }) {
      void dispatch(CreateGroupInviteLink({ groupId: id, role: 'athlete' }))
    },
  })

  // The primary team is one that the user belongs to, as long as there is any.
  listen({
    matcher: isAnyOf(CreateGroup.fulfilled, CreateGroupMembership.fulfilled, EndMembership.fulfilled),
    effect(_, { getState, dispatch }) {
      const { groups } = getState()
      const primaryGroup = selectCurrentUser(getState())?.primaryGroup
      if (primaryGroup === groups.selectedGroup || groups.activeUserGroups.includes(primaryGroup ?? 0)) return
      void dispatch(UpdateUserPrimaryGroup({ newPrimaryGroup: groups.selectedGroup }))
    },
  })
}

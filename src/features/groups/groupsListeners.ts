import { isAnyOf } from '@reduxjs/toolkit'
import { isWholeNumber } from '../../platform/boxes'
import type { Listeners } from '../../store/listeners'
import { CreateGroupInviteLink } from '../links/linksOperations'
import { CreateGroupMembership, EndMembership } from '../memberships/membershipsOperations'
import { ListGroupUsers, UpdateUserPrimaryGroup } from '../users/usersOperations'
import { CreateGroup } from './groupsOperations'
import { onTeamSelected } from './onTeamSelected'

export const groupsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(ListGroupUsers({ groupId })))

  // The next start on this device opens with the same team.
  onTeamSelected(listen, (groupId, { getState, extra }) => {
    const { user } = getState().auth
    if (user) extra.services.boxes.open('selectedGroup', isWholeNumber).set(user.id, groupId)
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
      const { auth, groups } = getState()
      const primaryGroup = auth.user?.primaryGroup
      if (primaryGroup === groups.selectedGroup || groups.activeUserGroups.includes(primaryGroup ?? 0)) return
      void dispatch(UpdateUserPrimaryGroup({ newPrimaryGroup: groups.selectedGroup }))
    },
  })
}

import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { onTeamSelected } from '../groups/onTeamSelected'
import { ListGroupUsers } from '../users/usersOperations'
import {
  ListUserMemberships,
  RemoveUserFromGroup,
  UpdateUserRole,
  UpdateUserSquad,
} from './membershipsOperations'

export const membershipsListeners: Listeners<Guest> = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(ListUserMemberships()))
  // When only the answer was lost, they have the new role or squad, or are gone.
  listen({
    predicate: isAnyOf(UpdateUserRole.rejected, UpdateUserSquad.rejected, RemoveUserFromGroup.rejected),
    effect(_, { dispatch, getState }) {
      const groupId = getState().groups.selectedGroup
      void dispatch(ListUserMemberships())
      if (groupId !== undefined) void dispatch(ListGroupUsers({ groupId }))
    },
  })
}

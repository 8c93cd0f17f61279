import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { onTeamSelected } from '../groups/onTeamSelected'
import { ListGroupUsers } from '../users/usersOperations'
import { ListUserMemberships, UpdateUserRole } from './membershipsOperations'

export const membershipsListeners: Listeners<Guest> = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(ListUserMemberships()))
  // When only the answer was lost, they have the new role.
  listen({
    actionCreator: UpdateUserRole.rejected,
    effect(_, { dispatch, getState }) {
      const groupId = getState().groups.selectedGroup
      if (groupId !== undefined) void dispatch(ListGroupUsers({ groupId }))
    },
  })
}

import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { RemoveUserFromGroup } from '../memberships/membershipsOperations'
import { GetFeed } from './feedOperations'

export const feedListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetFeed({ groupId })))

  // Whoever left the team may have taken their posts along.
  listen({
    actionCreator: RemoveUserFromGroup.fulfilled,
    effect({ meta: { arg } }, { dispatch, getState }) {
      const isShown = arg.groupId === getState().groups.selectedGroup
      if (arg.removeData && isShown) void dispatch(GetFeed({ groupId: arg.groupId }))
    },
  })
}

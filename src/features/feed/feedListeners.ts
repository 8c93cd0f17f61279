import type { Listeners } from '../../store/listeners'
import { hasSignedIn } from '../auth/authSelectors'
import { onTeamSelected } from '../groups/onTeamSelected'
import { RemoveUserFromGroup } from '../memberships/membershipsOperations'
import { GetTasks } from '../tasks/tasksOperations'
import { GetFeed } from './feedOperations'

export const feedListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetFeed({ groupId })))

  // What stands above the posts comes with them.
  listen({ predicate: hasSignedIn, effect: (_, { dispatch }) => void dispatch(GetTasks()) })

  // Whoever left the team may have taken their posts along.
  listen({
    actionCreator: RemoveUserFromGroup.fulfilled,
    effect({ meta: { arg } }, { dispatch, getState }) {
      const isShown = arg.groupId === getState().groups.selectedGroup
      if (arg.removeData && isShown) void dispatch(GetFeed({ groupId: arg.groupId }))
    },
  })
}

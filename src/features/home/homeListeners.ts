import type { Listeners } from '../../store/listeners'
import { ListGroupUsers } from '../users/usersOperations'
import { SeeHint, SetHomeDrawer } from './home'

export const homeListeners: Listeners = (listen) => {
  // The drawer says how many members each team has.
  listen({
    actionCreator: SetHomeDrawer,
    effect({ payload: isOpen }, { getState, dispatch }) {
      const { activeUserGroups, groupUsers } = getState().groups
      if (!isOpen) return
      for (const groupId of activeUserGroups)
        if (!groupUsers[groupId]) void dispatch(ListGroupUsers({ groupId }))
    },
  })

  listen({
    actionCreator: SeeHint,
    effect({ payload: hint }, { getState, extra }) {
      const { userId } = getState().auth
      if (userId) extra.services.flags.hide(hint, userId)
    },
  })
}

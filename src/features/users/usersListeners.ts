import { now } from '../../lib/now'
import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { SignOut } from '../auth/authOperations'
import { hasSignedIn, selectCurrentUser } from '../auth/authSelectors'
import { noTeam } from '../groups/group'
import { groupRole } from './user'
import { ListGroupUsers, ListUsers, UpdateUserSettings } from './usersOperations'

export const usersListeners: Listeners<Guest> = (listen) => {
  // The members are listed anew when somebody turns up who has joined the selected team since.
  listen({
    actionCreator: ListUsers.fulfilled,
    effect({ payload: users }, { getState, dispatch }) {
      const { groups, pendingActions } = getState()
      const groupId = groups.selectedGroup ?? noTeam
      const members = groups.groupUsers[groupId]
      if (!members || pendingActions[ListGroupUsers.pendingId({ groupId })]) return
      if (users.some((user) => groupRole(user, groupId) && !members.includes(user.id)))
        void dispatch(ListGroupUsers({ groupId }))
    },
  })

  // A mute whose time is over ends with the next start.
  listen({
    predicate: hasSignedIn,
    effect(_, { getState, dispatch }) {
      const end = selectCurrentUser(getState())?.settings.end
      if (end !== undefined && end < now()) void dispatch(UpdateUserSettings({ type: 'all', status: 'none' }))
    },
  })

  listen({
    actionCreator: SignOut.fulfilled,
    effect: (_, { extra }) => extra.services.users.forgetCalls(),
  })
}

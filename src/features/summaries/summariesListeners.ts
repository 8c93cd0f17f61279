import type { Listeners } from '../../store/listeners'
import { ListGroupUsers, ListUsers } from '../users/usersOperations'
import { areMembersSettled } from '../users/usersSelectors'
import { GetSummaries } from './summariesOperations'

export const summariesListeners: Listeners = (listen) => {
  // A team's board names nearly all of its members: they come together, and by themselves only those who have left.
  listen({
    actionCreator: GetSummaries.fulfilled,
    async effect({ payload: { groupId, summaries }, meta }, { dispatch, getState, condition }) {
      const isSettled = () => groupId === undefined || areMembersSettled(getState(), groupId)
      if (groupId !== undefined && meta.arg.uid === undefined && !isSettled()) {
        const isOnTheWay = getState().pendingActions[ListGroupUsers.pendingId({ groupId })]
        if (isOnTheWay) await condition(isSettled)
        else await dispatch(ListGroupUsers({ groupId }))
      }
      void dispatch(ListUsers({ userIds: [...new Set(summaries.map(({ uid }) => uid))] }))
    },
  })
}

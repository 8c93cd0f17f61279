import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { selectGroupId } from '../groups/groupsSelectors'
import { UpdateUserSquad } from '../memberships/membershipsOperations'
import { ListSquads, UpdateSquad } from './squadsOperations'

const hasFailed = isAnyOf(UpdateUserSquad.rejected, UpdateSquad.rejected)

export const squadsListeners: Listeners = (listen) => {
  // One that somebody else has deleted isn't offered again.
  listen({
    predicate: (action) => hasFailed(action) && action.error.code === 'notFound',
    effect: (_, { dispatch, getState }) => void dispatch(ListSquads({ groupId: selectGroupId(getState()) })),
  })
}

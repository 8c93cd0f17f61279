import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { CountMembers } from '../groups/groupsOperations'
import { pendingHints } from './hints'
import { SeeHint, SetHomeDrawer, SetTab } from './home'

export const homeListeners: Listeners = (listen) => {
  // The drawer says how many members each team has.
  listen({
    actionCreator: SetHomeDrawer,
    effect: ({ payload: isOpen }, { dispatch }) => void (isOpen && dispatch(CountMembers())),
  })

  // Whoever finds something by themselves needs no hint to it.
  listen({
    matcher: isAnyOf(SetTab, SetHomeDrawer),
    effect(_, { getState, dispatch, extra }) {
      const { tab, isDrawerOpen } = getState().home
      const { chats, teams } = pendingHints(getState(), extra.services.flags)
      const used = tab === 'chats' ? chats : isDrawerOpen ? teams : undefined
      if (used) dispatch(SeeHint(used))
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

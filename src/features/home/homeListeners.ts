import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { CountMembers, ListGroups } from '../groups/groupsOperations'
import { loadMembers } from '../users/usersOperations'
import { pendingHints } from './hints'
import { SeeHint, SetHomeDrawer, SetTab } from './home'

export const homeListeners: Listeners = (listen) => {
  // The drawer says how many members each team has, and leads to the roster, which is there by then.
  listen({
    actionCreator: SetHomeDrawer,
    async effect({ payload: isOpen }, { dispatch, getState }) {
      const { selectedGroup } = getState().groups
      if (!isOpen) return
      if (selectedGroup !== undefined) dispatch(loadMembers(selectedGroup))
      // One of them may have been joined on another device.
      await dispatch(ListGroups())
      dispatch(CountMembers())
    },
  })

  // A hint to something that the user has found by themselves isn't needed any more.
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

import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { AddUserToChat, GetChats, RemoveUserFromChat, SetCurrentChat, UpdateChat } from './chatsOperations'
import { isOutOf, selectCurrentChat, takesPart } from './chatsSelectors'
import { GetMessages } from './messagesOperations'

export const chatsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => {
    dispatch(SetCurrentChat())
    void dispatch(GetChats())
  })

  // Whoever is out of a chat can't go on reading it.
  listen({
    predicate: (_, state) => isOutOf(state, selectCurrentChat(state) ?? 0),
    effect: (_, { dispatch }) => void dispatch(SetCurrentChat()),
  })

  // The open chat tells of a change in a line of its own.
  listen({
    matcher: isAnyOf(UpdateChat.fulfilled, AddUserToChat.fulfilled, RemoveUserFromChat.fulfilled),
    effect(_, { getState, dispatch }) {
      const chatId = selectCurrentChat(getState())
      if (chatId !== undefined && takesPart(getState(), chatId)) void dispatch(GetMessages({ chatId }))
    },
  })

  // Whoever looks at their chats sees them as they are now.
  listen({
    predicate: (_, { home }, before) => home.tab === 'chats' && before.home.tab !== 'chats',
    effect: (_, { dispatch }) => void dispatch(GetChats()),
  })
}

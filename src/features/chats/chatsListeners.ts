import { isAnyOf } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { LikeAction } from '../likes/likesOperations'
import {
  AddUserToChat,
  catchUpOnChats,
  GetChats,
  RemoveUserFromChat,
  SetCurrentChat,
  UpdateChat,
} from './chatsOperations'
import { isOutOf, selectCurrentChat, takesPart } from './chatsSelectors'
import { messageLikeType } from './message'
import { GetMessage, GetMessages, RemoveMessage, UpdateMessage } from './messagesOperations'

const nextTry = 5000

const isRejected = isAnyOf(LikeAction.rejected, UpdateMessage.rejected, RemoveMessage.rejected)

export const chatsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => {
    dispatch(SetCurrentChat())
    void dispatch(GetChats())
  })

  // An open chat closes when the user no longer takes part in it.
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

  // What is refused was meant for a message that is another one by now, or gone. A heart without an answer may be stored.
  listen({
    matcher: isRejected,
    effect({ error, meta: { arg } }, { dispatch }) {
      const isHeart = 'type' in arg
      if (isHeart && arg.type !== messageLikeType) return
      const id = 'info' in arg ? arg.info.before?.id : arg.id
      if (id && (isHeart || !isUnreachable(toFailure(error)))) void dispatch(GetMessage({ id }))
    },
  })

  // A message that couldn't be loaded is missing in the list, and in the open chat. Both are asked again for it.
  listen({
    matcher: isAnyOf(GetMessage.rejected, GetMessages.rejected),
    async effect(_, { getState, dispatch, delay, cancelActiveListeners }) {
      cancelActiveListeners()
      await delay(nextTry)
      if (getState().isConnected) dispatch(catchUpOnChats())
    },
  })
}

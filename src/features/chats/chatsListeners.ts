import { isAnyOf, type SerializedError } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { Listeners } from '../../store/listeners'
import type { AppDispatch } from '../../store/types'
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

  // What is refused was meant for a message that is another one by now, or gone.
  function lookAgain(id = 0, error: SerializedError, dispatch: AppDispatch) {
    if (!isUnreachable(toFailure(error))) void dispatch(GetMessage({ id }))
  }
  listen({
    actionCreator: LikeAction.rejected,
    effect({ error, meta: { arg } }, { dispatch }) {
      if (arg.type === messageLikeType) lookAgain(arg.id, error, dispatch)
    },
  })
  listen({
    actionCreator: UpdateMessage.rejected,
    effect: ({ error, meta }, { dispatch }) => lookAgain(meta.arg.info.before?.id, error, dispatch),
  })
  listen({
    actionCreator: RemoveMessage.rejected,
    effect: ({ error, meta }, { dispatch }) => lookAgain(meta.arg.id, error, dispatch),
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

import { createReducer, type Draft, isAnyOf } from '@reduxjs/toolkit'
import type { Chat } from './chat'
import {
  AddUserToChat,
  ClearGroupChats,
  CreateChat,
  GetChats,
  type OpenChat,
  RemoveUserFromChat,
  SetCurrentChat,
  SetSharing,
  SetUnread,
  UpdateChat,
} from './chatsOperations'

export interface ChatsState {
  /** Every chat loaded, of any team, also one that the user has left. */
  readonly chats: Readonly<Record<number, Chat>>
  /** The chats of each team that the user takes part in; nothing until they are loaded. */
  readonly chatsByGroup: Readonly<Record<number, readonly number[]>>
  /** The one that lies over the list. */
  readonly currentChat?: OpenChat
  /** Whether the user is choosing the chat for what they share. */
  readonly isSharing: boolean
}

const empty: ChatsState = { chats: {}, chatsByGroup: {}, isSharing: false }

/** Records are replaced as a whole, so their lists can stay as they came. */
const record = (chat: Chat) => chat as Draft<Chat>

export const chatsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(GetChats.fulfilled, (state, { payload: { groupId, chats } }) => {
      for (const chat of chats) state.chats[chat.id] = record(chat)
      state.chatsByGroup[groupId] = [...new Set(chats.map(({ id }) => id))]
    })
    .addCase(CreateChat.fulfilled, (state, { payload: chat }) => {
      state.chats[chat.id] = record(chat)
      const ids = state.chatsByGroup[chat.groupId]
      if (!ids?.includes(chat.id)) ids?.push(chat.id)
    })
    .addCase(RemoveUserFromChat.fulfilled, (state, { payload: { chat, hasLeft } }) => {
      state.chats[chat.id] = record(chat)
      const ids = state.chatsByGroup[chat.groupId]
      if (hasLeft && ids) state.chatsByGroup[chat.groupId] = ids.filter((id) => id !== chat.id)
    })
    .addCase(ClearGroupChats, (state, { payload: { groupId } }) => {
      delete state.chatsByGroup[groupId]
    })
    .addCase(SetCurrentChat, (state, { payload }) => {
      state.currentChat = payload
      // Sharing ends with the return from the chat.
      if (!payload) state.isSharing = false
    })
    .addCase(SetSharing, (state, { payload }) => {
      state.isSharing = payload
      delete state.currentChat
    })
    .addCase(SetUnread, ({ chats }, { payload }) => {
      for (const chat of Object.values(chats))
        chat.unreadNotificationsCount = payload[chat.id] ?? chat.unreadNotificationsCount
    })
    .addMatcher(isAnyOf(UpdateChat.fulfilled, AddUserToChat.fulfilled), (state, { payload: chat }) => {
      // The answer to a repeated change tells how the chat was then.
      if ((state.chats[chat.id]?.updatedAt ?? 0) <= chat.updatedAt) state.chats[chat.id] = record(chat)
    }),
)

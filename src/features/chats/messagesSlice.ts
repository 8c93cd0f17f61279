import { createReducer, type Draft } from '@reduxjs/toolkit'
import { followLikes } from '../likes/followLikes'
import { GetChats } from './chatsOperations'
import { emptyMessageInfo, type Message, type MessageInfo, messageLikeType } from './message'
import {
  CreateMessage,
  GetMessage,
  GetMessages,
  GetMessagesMore,
  RemoveMessage,
  UpdateMessage,
  UpdateMessageInfo,
} from './messagesOperations'

export interface MessagesState {
  /** Every message loaded, replies too. */
  readonly messages: Readonly<Record<number, Message>>
  /** The loaded replies of a message. */
  readonly repliesByMessage: Readonly<Record<number, readonly number[]>>
  /** The loaded messages of a chat, without replies. There are no gaps between them, up to the newest one. */
  readonly messagesByChatId: Readonly<Record<number, readonly number[]>>
  /** What was last said in a chat. */
  readonly lastMessages: Readonly<Record<number, Message>>
  /** What is being written. */
  readonly info: MessageInfo
  /** Where each chat goes on; empty when its oldest message is loaded. */
  readonly nextPageTokens: Readonly<Record<number, string>>
}

const empty: MessagesState = {
  messages: {},
  repliesByMessage: {},
  messagesByChatId: {},
  lastMessages: {},
  info: emptyMessageInfo,
  nextPageTokens: {},
}

const withAll = (ids: readonly number[] = [], more: readonly number[]) => [...new Set([...ids, ...more])]

/** Stores messages and replies, and remembers the last one that somebody wrote. */
function store(state: Draft<MessagesState>, messages: readonly Message[]) {
  for (const message of messages as Draft<Message>[]) {
    const { id, chatId, replyTo, infoType } = message
    state.messages[id] = message
    if (replyTo !== undefined) {
      state.repliesByMessage[replyTo] = withAll(state.repliesByMessage[replyTo], [id])
      continue
    }
    const last = state.lastMessages[chatId]
    if (!infoType && (!last || last.id === id || last.createdAt < message.createdAt))
      state.lastMessages[chatId] = message
  }
}

export const messagesReducer = createReducer(empty, (builder) => {
  followLikes(builder, messageLikeType, ({ messages }, id) => messages[id])
  builder
    .addCase(GetChats.fulfilled, (state, { payload: { chats, lastMessages } }) => {
      for (const { id } of chats) delete state.lastMessages[id]
      for (const message of lastMessages as Draft<Message>[]) state.lastMessages[message.chatId] = message
    })
    .addCase(GetMessages.fulfilled, (state, { payload: { messages, replies, nextPageToken }, meta }) => {
      const { chatId } = meta.arg
      const [newest] = messages
      // What was said while they were on their way isn't among them.
      const later = (state.messagesByChatId[chatId] ?? []).filter(
        (id) => !newest || (state.messages[id]?.createdAt ?? 0) > newest.createdAt,
      )
      store(state, [...messages, ...replies])
      state.messagesByChatId[chatId] = withAll(
        messages.map(({ id }) => id),
        later,
      )
      state.nextPageTokens[chatId] = nextPageToken
    })
    .addCase(GetMessagesMore.fulfilled, (state, { payload, meta }) => {
      const { chatId } = meta.arg
      // The chat was loaded anew meanwhile, and these would leave a gap.
      if (state.nextPageTokens[chatId] !== payload.pageToken) return
      store(state, [...payload.messages, ...payload.replies])
      state.messagesByChatId[chatId] = withAll(
        state.messagesByChatId[chatId],
        payload.messages.map(({ id }) => id),
      )
      state.nextPageTokens[chatId] = payload.nextPageToken
    })
    .addCase(GetMessage.fulfilled, (state, { payload: message }) => {
      store(state, [message])
      const { chatId, replyTo, id } = message
      const ids = state.messagesByChatId[chatId]
      // Of a chat that wasn't opened yet, one message would look like all there is.
      if (ids && replyTo === undefined) state.messagesByChatId[chatId] = withAll(ids, [id])
    })
    .addCase(CreateMessage.fulfilled, (state, { payload: message }) => {
      store(state, [message])
      const { chatId, replyTo, id } = message
      if (replyTo === undefined)
        state.messagesByChatId[chatId] = withAll(state.messagesByChatId[chatId], [id])
    })
    .addCase(UpdateMessage.fulfilled, (state, { payload }) => store(state, [payload]))
    .addCase(RemoveMessage.fulfilled, (state, { payload }) => store(state, [payload]))
    .addCase(UpdateMessageInfo, (state, { payload: { clearAll, imageFileId, ...changes } }) => {
      const info = clearAll ? { ...emptyMessageInfo, chatId: state.info.chatId } : state.info
      const media = changes.media ?? info.media
      const isAttached = imageFileId !== undefined && media.includes(imageFileId)
      state.info = {
        ...info,
        ...changes,
        media: isAttached
          ? media.filter((id) => id !== imageFileId)
          : [...media, ...(imageFileId === undefined ? [] : [imageFileId])],
      } as Draft<MessageInfo>
    })
})

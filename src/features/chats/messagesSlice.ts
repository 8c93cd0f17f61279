import { createReducer, type Draft, original } from '@reduxjs/toolkit'
import { toFailure } from '../../store/failures'
import { followLikes } from '../likes/followLikes'
import { GetChats } from './chatsOperations'
import { emptyMessageInfo, isBegun, type Message, type MessageInfo, messageLikeType } from './message'
import {
  CreateMessage,
  GetMessage,
  GetMessages,
  GetMessagesMore,
  KeepDraft,
  RemoveMessage,
  TakeDraft,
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
  /** The last message of each chat. */
  readonly lastMessages: Readonly<Record<number, Message>>
  /** The time up to which everything is known that became of a chat's loaded messages. There may be news since. */
  readonly knownUntil: Readonly<Record<number, number>>
  /** The draft in the open chat. */
  readonly info: MessageInfo
  /** What was laid aside in each chat, the last one at the end: a change may have interrupted something else. */
  readonly drafts: Readonly<Record<number, readonly MessageInfo[]>>
  /** Where each chat goes on; empty when its oldest message is loaded. */
  readonly nextPageTokens: Readonly<Record<number, string>>
}

const empty: MessagesState = {
  messages: {},
  repliesByMessage: {},
  messagesByChatId: {},
  lastMessages: {},
  knownUntil: {},
  info: emptyMessageInfo,
  drafts: {},
  nextPageTokens: {},
}

const withAll = (ids: readonly number[] = [], more: readonly number[]) => [...new Set([...ids, ...more])]

/** Whether somebody says it, and it is still there: the chat writes lines of its own. */
const isSaid = ({ infoType, isRemoved }: Message) => !infoType && !isRemoved

const newestOf = (messages: readonly Message[]) =>
  messages.reduce<Message | undefined>(
    (newest, message) => (newest && newest.createdAt > message.createdAt ? newest : message),
    undefined,
  )

/** Stores messages and replies, and remembers what was last said. */
function store(state: Draft<MessagesState>, messages: readonly Message[]) {
  for (const message of messages as Draft<Message>[]) {
    const { id, chatId, replyTo, updatedAt } = message
    // The answer to a repeated change tells how the message was then, and some come late.
    if ((state.messages[id]?.updatedAt ?? 0) > updatedAt) continue
    state.messages[id] = message
    if (replyTo !== undefined) {
      state.repliesByMessage[replyTo] = withAll(state.repliesByMessage[replyTo], [id])
      continue
    }
    const last = state.lastMessages[chatId]
    if (isSaid(message)) {
      if (!last || last.createdAt <= message.createdAt) state.lastMessages[chatId] = message
    } else if (last?.id === id) {
      const before = newestOf(loadedIn(state, chatId).filter((one) => one.id !== id && isSaid(one)))
      if (before) state.lastMessages[chatId] = before as Draft<Message>
      else delete state.lastMessages[chatId]
    }
  }
}

/** The same, and gives them their place in the chat. Replies have theirs below a message. */
function add(state: Draft<MessagesState>, chatId: number, messages: readonly Message[]) {
  store(state, messages)
  const ids = messages.flatMap(({ id, replyTo }) => (replyTo === undefined ? id : []))
  state.messagesByChatId[chatId] = withAll(state.messagesByChatId[chatId], ids)
}

/** The messages of a chat before this action: of a long thread, the drafts of all would take their time. */
function loadedIn(state: Draft<MessagesState>, chatId: number): readonly Message[] {
  const { messages, messagesByChatId } = original(state) ?? state
  return (messagesByChatId[chatId] ?? []).flatMap((id) => messages[id] ?? [])
}

export const messagesReducer = createReducer(empty, (builder) => {
  followLikes(builder, messageLikeType, ({ messages }, id) => messages[id])
  builder
    .addCase(GetChats.fulfilled, (state, { payload: { chats, lastMessages } }) => {
      for (const { id } of chats) delete state.lastMessages[id]
      for (const message of lastMessages as Draft<Message>[]) state.lastMessages[message.chatId] = message
    })
    .addCase(GetMessages.fulfilled, (state, { payload: { messages, nextPageToken }, meta }) => {
      const { chatId } = meta.arg
      if (nextPageToken !== undefined) {
        // What was there before may stand above a gap. Messages that came while the page was on its way aren't in it.
        const newest = newestOf(messages)?.createdAt ?? 0
        const since = loadedIn(state, chatId).filter(({ createdAt }) => createdAt > newest)
        state.messagesByChatId[chatId] = since.map(({ id }) => id)
        state.nextPageTokens[chatId] = nextPageToken
        // The same with replies: those that aren't in it have gone with their author's account.
        const listed = new Set(messages.map(({ id }) => id))
        const isThere = (id: number) => listed.has(id) || (state.messages[id]?.createdAt ?? 0) > newest
        for (const id of listed)
          if (state.repliesByMessage[id])
            state.repliesByMessage[id] = state.repliesByMessage[id].filter(isThere)
      }
      add(state, chatId, messages)
      const changes = messages.map(({ updatedAt }) => updatedAt)
      state.knownUntil[chatId] = Math.max(state.knownUntil[chatId] ?? 0, ...changes)
    })
    .addCase(GetMessagesMore.fulfilled, (state, { payload, meta }) => {
      const { chatId } = meta.arg
      // The chat was loaded anew meanwhile, and these would leave a gap.
      if (state.nextPageTokens[chatId] !== payload.pageToken) return
      add(state, chatId, payload.messages)
      state.nextPageTokens[chatId] = payload.nextPageToken
    })
    .addCase(GetMessage.fulfilled, (state, { payload: message }) => {
      const { chatId, createdAt } = message
      // An old one, or one of a chat that wasn't opened yet, would stand above a gap.
      const isNext = loadedIn(state, chatId).some((loaded) => loaded.createdAt <= createdAt)
      if (isNext || state.nextPageTokens[chatId] === '') add(state, chatId, [message])
      else store(state, [message])
    })
    .addCase(GetMessage.rejected, (state, { error, meta }) => {
      // It went with its author's account.
      if (toFailure(error).code === 'notFound') delete state.messages[meta.arg.id]
    })
    .addCase(CreateMessage.fulfilled, (state, { payload }) => add(state, payload.chatId, [payload]))
    .addCase(UpdateMessage.fulfilled, (state, { payload }) => store(state, [payload]))
    .addCase(RemoveMessage.fulfilled, (state, { payload }) => store(state, [payload]))
    .addCase(UpdateMessageInfo, (state, { payload: { clearAll, attach, detach, ...changes } }) => {
      const info = {
        ...(clearAll ? { ...emptyMessageInfo, chatId: state.info.chatId } : state.info),
        ...changes,
      }
      const media = info.media.filter((id) => id !== detach)
      state.info = { ...info, media: attach === undefined ? media : [...media, attach] } as Draft<MessageInfo>
    })
    .addCase(TakeDraft, (state, { payload: { chatId, isSharing } }) => {
      if (isSharing && isBegun(state.info)) {
        state.info.chatId = chatId
        return
      }
      const drafts = state.drafts[chatId] ?? []
      state.info = { ...emptyMessageInfo, ...drafts.pop(), chatId } as Draft<MessageInfo>
      if (drafts.length === 0) delete state.drafts[chatId]
    })
    .addCase(KeepDraft, (state) => {
      const { chatId } = state.info
      if (chatId === undefined) return
      if (isBegun(state.info)) state.drafts[chatId] = [...(state.drafts[chatId] ?? []), state.info]
      state.info = emptyMessageInfo as Draft<MessageInfo>
    })
})

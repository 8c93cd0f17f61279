import { createAction } from '@reduxjs/toolkit'
import { now } from '../../lib/now'
import { toFailure } from '../../store/failures'
import { load, operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { takeStoredFiles } from '../files/filesOperations'
import { uploadedUrls } from '../files/filesSelectors'
import { baseOf } from '../outbox/baseOf'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import { ListUsers } from '../users/usersOperations'
import { type Message, type MessageInfo, type MessagesPage, peopleIn } from './message'

interface Messages extends Pick<MessagesPage, 'messages'> {
  /** Only with the first page: what comes later are changes. */
  readonly nextPageToken?: string
}

/** Brings a chat up to date: loads its newest messages, and later whatever was said, changed or deleted since then. */
export const GetMessages = load(
  'GetMessages',
  async ({ chatId }: { chatId: number }, { state, services }): Promise<Messages> => {
    const { knownUntil, messagesByChatId } = state.messages
    const since = knownUntil[chatId]
    if (since === undefined) return services.messages.listMessages(chatId)
    const ids = messagesByChatId[chatId] ?? []
    const oldestId = ids.length > 0 ? Math.min(...ids) : undefined
    try {
      // A gateway whose clock was wrong for a while may have dated something in the future.
      const messages = await services.messages.listChanges(chatId, Math.min(since, now()), oldestId)
      // Whoever deletes their account leaves the team, and takes along all that they wrote: no change tells of that.
      const left = new Set(
        messages.flatMap((one) => (one.infoType === 'userLeftTeam' && one.updatedAt > since ? one.uid : [])),
      )
      const stillThere = await services.users.listUsersByIds([...left])
      if (stillThere.length === left.size) return { messages }
    } catch (error) {
      // An older gateway only tells how a chat is now.
      if (toFailure(error).code !== 'unimplemented') throw error
    }
    // Then it begins anew at its end.
    return services.messages.listMessages(chatId)
  },
  { pendingId: ({ chatId }) => `GetMessages-${chatId}` },
)

/** Loads what was written before the messages that are there. */
export const GetMessagesMore = load(
  'GetMessagesMore',
  async ({ chatId }: { chatId: number }, { state, services }) => {
    const pageToken = state.messages.nextPageTokens[chatId]
    const page = await services.messages.listMessages(chatId, pageToken)
    return { ...page, pageToken }
  },
  { pendingId: ({ chatId }) => `GetMessagesMore-${chatId}` },
)

/** Loads one message, which somebody has just written, say. */
export const GetMessage = operation(
  'GetMessage',
  async ({ id }: { id: number }, { services, dispatch }) => {
    const message = await services.messages.getMessage(id)
    // The author's name stands beside the message in the list of chats.
    await dispatch(ListUsers({ userIds: peopleIn([message]) }))
    return message
  },
  // No page waits for it. Like what is written here, it is newer than a list that is on its way.
  { pendingId: ({ id }) => `GetMessage-${id}`, failure: 'nobody' },
)

interface SendArgs {
  readonly submissionId: string
  readonly info: MessageInfo
}

interface ChangeArgs {
  readonly submissionId?: string
  readonly groupId: number
  readonly info: MessageInfo
  /** What earlier tries said, whose answers were lost. */
  readonly unanswered?: readonly MessageInfo[]
}

export const CreateMessage = operation(
  'CreateMessage',
  ({ submissionId, info }: SendArgs, { state, services }) => {
    if (info.chatId === undefined) throw new Error('ChatId must be set when creating a message')
    return services.messages.createMessage(info.chatId, submissionId, sendable(state, info))
  },
)

export const UpdateMessage = operation(
  'UpdateMessage',
  ({ submissionId, groupId, info, unanswered = [] }: ChangeArgs, { state, services }) => {
    const { before } = info
    if (!before) throw new Error('Nobody knows which message this changes')
    const wanted = sendable(state, info)
    const base = baseOf<Message>(
      before,
      unanswered.map((words) => sendable(state, words)),
      wanted,
    )
    return services.messages.updateMessage(base, groupId, wanted, submissionId)
  },
  { pendingId: ({ info }) => `UpdateMessage${info.before?.id}` },
)

function sendable(state: AppState, { text, replyTo, mentions, media }: MessageInfo) {
  return { text, replyTo, mentions, media: uploadedUrls(state, media) }
}

export const RemoveMessage = operation(
  'RemoveMessage',
  ({ id }: { id: number }, { services }) => services.messages.removeMessage(id),
  { pendingId: ({ id }) => `RemoveMessage-${id}` },
)

// The draft

interface MessageInfoChange extends Partial<MessageInfo> {
  /** Begins with an empty draft for the same chat. */
  readonly clearAll?: boolean
  /** The id of a file that joins the attached ones. */
  readonly attach?: string
  /** The id of one that goes. */
  readonly detach?: string
}

/** Goes on with what was being written in a chat, or begins there with what is to be shared. */
export const TakeDraft = createAction<{ chatId: number; isSharing?: boolean }>('TakeDraft')

/** Lays aside what is being written until its chat is opened again. */
export const KeepDraft = createAction('KeepDraft')

/** Changes what is being written: the fields that are named, and no others. */
export const UpdateMessageInfo = createAction<MessageInfoChange>('UpdateMessageInfo')

/** Begins to change a message. */
export const editMessage = (before: Message) => (dispatch: AppDispatch) =>
  dispatch(UpdateMessageInfo({ clearAll: true, ...dispatch(asItWas(before)) }))

/** The form of a change as it begins. */
export const asItWas =
  (before: Message) =>
  (dispatch: AppDispatch): MessageInfo => {
    const { chatId, text, media, mentions } = before
    return { before, chatId, text, mentions, media: dispatch(takeStoredFiles(media)) }
  }

/** Sends what was written, or saves what was changed, as soon as its files are uploaded. */
export const sendMessage = (info: MessageInfo) => (dispatch: AppDispatch, getState: () => AppState) => {
  const { selectedGroup: groupId } = getState().groups
  if (groupId === undefined) throw new Error('No team is selected')
  const change = info.before
    ? ({ type: 'update', parentId: info.before.id } as const)
    : ({ type: 'create' } as const)
  const queued = newSubmission({ parent: 'message', ...change, groupId, info, files: info.media })
  return dispatch(EnqueueOperation({ submission: queued }))
}

import { createAction } from '@reduxjs/toolkit'
import { load, operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { unsent } from '../comments/threads'
import { takeStoredFiles } from '../files/filesOperations'
import { uploadedUrls } from '../files/filesSelectors'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import { ListUsers } from '../users/usersOperations'
import { type Message, type MessageInfo, peopleIn } from './message'

/** Loads the newest messages of a chat, and what was missed before them. */
export const GetMessages = load(
  'GetMessages',
  ({ chatId }: { chatId: number }, { state, services: { messages } }) => {
    const { heardUntil, messagesByChatId, messages: loaded } = state.messages
    if (heardUntil[chatId] === undefined) return messages.listMessages(chatId)
    // What is loaded may have been changed, deleted or answered, too.
    const times = (messagesByChatId[chatId] ?? []).flatMap((id) => loaded[id]?.createdAt ?? [])
    return messages.listMessagesSince(chatId, Math.min(heardUntil[chatId], ...times))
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
  ({ submissionId, groupId, info }: ChangeArgs, { state, services }) => {
    const stored = state.messages.messages[info.id]
    if (!stored) throw new Error('This message is no longer there')
    return services.messages.updateMessage(stored, groupId, sendable(state, info), submissionId)
  },
  { pendingId: ({ info }) => `UpdateMessage${info.id}` },
)

function sendable(state: AppState, { text, replyTo, mentions, media }: MessageInfo) {
  return { text, replyTo, mentions, media: uploadedUrls(state, media) }
}

export const RemoveMessage = operation('RemoveMessage', ({ id }: { id: number }, { services }) =>
  services.messages.removeMessage(id),
)

/** Says that messages may have been written without this device hearing of them: `GetMessages` then looks for them. */
export const MayHaveMissedMessages = createAction('MayHaveMissedMessages')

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
export const editMessage =
  ({ id, chatId, text, media, mentions }: Message) =>
  (dispatch: AppDispatch) =>
    dispatch(
      UpdateMessageInfo({
        clearAll: true,
        id,
        chatId,
        text,
        mentions,
        media: dispatch(takeStoredFiles(media)),
      }),
    )

/** Sends what was written, or saves what was changed, as soon as its files are uploaded. */
export const sendMessage = (info: MessageInfo) => (dispatch: AppDispatch, getState: () => AppState) => {
  const { selectedGroup: groupId } = getState().groups
  if (groupId === undefined) throw new Error('No team is selected')
  const change =
    info.id === unsent ? ({ type: 'create' } as const) : ({ type: 'update', parentId: info.id } as const)
  const queued = newSubmission({ parent: 'message', ...change, groupId, info, files: info.media })
  return dispatch(EnqueueOperation({ submission: queued }))
}

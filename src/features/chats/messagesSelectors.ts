import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { addressOf } from '../comments/attachments'
import { compareByAge, inThreads, unsent } from '../comments/threads'
import type { FileData } from '../files/file'
import type { SubmissionOf } from '../outbox/outbox'
import { selectSubmissions } from '../outbox/outboxSelectors'
import { type Message, toMessage } from './message'

/** The last message of a chat, as far as it is known. */
export const selectLastMessage = ({ messages }: AppState, chatId: number): Message | undefined =>
  messages.lastMessages[chatId]

/** The messages that wait to be sent, or couldn't be. */
const selectMessageSubmissions: (state: AppState) => readonly SubmissionOf<'message'>[] = createSelector(
  selectSubmissions,
  (submissions) => submissions.filter((submission) => submission.parent === 'message'),
)

/** New messages that the gateway doesn't have yet, or not for all we know, in the order in which they were written. */
const selectUnsentMessages: (state: AppState) => readonly Message[] = createSelector(
  selectMessageSubmissions,
  ({ auth }: AppState) => auth.userId ?? 0,
  (submissions, uid) =>
    submissions.flatMap(({ id: idempotencyKey, type, info, createdAt }) =>
      type === 'create' ? toMessage(info, { uid, createdAt, idempotencyKey }) : [],
    ),
)

/** The messages of a chat from top to bottom, each followed by its replies, with those that are still to be sent. */
export const selectThread: (state: AppState, chatId: number) => readonly Message[] = createSelector(
  ({ messages }: AppState) => messages.messages,
  ({ messages }: AppState) => messages.repliesByMessage,
  ({ messages }: AppState, chatId: number) => messages.messagesByChatId[chatId],
  selectUnsentMessages,
  (_: AppState, chatId: number) => chatId,
  (messages, repliesByMessage, ids = [], unsentMessages, chatId) => {
    // Of what somebody said a sign stays, but not of a line of the chat itself.
    const loaded = ids
      .flatMap((id) => messages[id] ?? [])
      .filter(({ infoType, isRemoved }) => !(infoType && isRemoved))
    const replies = ids.flatMap((id) => repliesByMessage[id] ?? []).flatMap((id) => messages[id] ?? [])
    // An answer that was lost doesn't show a message twice.
    const stored = new Set([...loaded, ...replies].map(({ idempotencyKey }) => idempotencyKey))
    const waiting = unsentMessages.filter((one) => one.chatId === chatId && !stored.has(one.idempotencyKey))
    const isReply = ({ replyTo }: Message) => replyTo !== undefined
    return [
      ...inThreads([...loaded, ...replies, ...waiting.filter(isReply)].sort(compareByAge)),
      // Unsent messages stand at the end, whatever this device takes for the time.
      ...waiting.filter((message) => !isReply(message)),
    ]
  },
)

/** The submission of a message, or of a change of it, that is under way or has failed. */
export const selectMessageSubmission = (
  state: AppState,
  message: Message,
): SubmissionOf<'message'> | undefined =>
  selectMessageSubmissions(state).findLast(
    ({ id, parentId }) => parentId === message.id || id === message.idempotencyKey,
  )

/** The last message of a chat, or change of one, that won't go out by itself any more. */
export const selectFailedMessage = (state: AppState, chatId: number): SubmissionOf<'message'> | undefined =>
  selectMessageSubmissions(state).findLast(({ status, info }) => status === 'error' && info.chatId === chatId)

/** The addresses of what is attached; until a message is sent they lead to this device. */
export function selectAttachments({ files }: AppState, { id, media }: Message): readonly string[] {
  if (id !== unsent || media.length === 0) return media
  return media.flatMap((fileId) => (files.files[fileId] && addressOf(files.files[fileId])) ?? [])
}

/** The files attached to what is being written. */
export const selectDraftFiles: (state: AppState) => readonly FileData[] = createSelector(
  ({ messages }: AppState) => messages.info.media,
  ({ files }: AppState) => files.files,
  (ids, files) => ids.flatMap((id) => files[id] ?? []),
)

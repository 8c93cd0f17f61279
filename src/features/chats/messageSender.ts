import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Message } from './message'
import { CreateMessage, GetMessage, GetMessages, RemoveMessage, UpdateMessage } from './messagesOperations'

/** Sends a message, or the change of one, which the app may have to load again first. */
const send =
  ({ id: submissionId, type, groupId, info }: SubmissionOf<'message'>) =>
  async (dispatch: AppDispatch, getState: () => AppState) => {
    if (type === 'create') return dispatch(quietly(CreateMessage({ submissionId, info }))).unwrap()
    if (!getState().messages.messages[info.id]) await dispatch(quietly(GetMessage({ id: info.id }))).unwrap()
    return dispatch(quietly(UpdateMessage({ submissionId, groupId, info }))).unwrap()
  }

export const messageSender: Sender<'message'> = {
  send,
  talkOf: ({ info }) => `chat ${info.chatId}`,
  trace: {
    load: ({ info: { chatId = 0 } }) => GetMessages({ chatId }),
    find: ({ messages }, { id }) =>
      Object.values(messages.messages).find(({ idempotencyKey }) => idempotencyKey === id),
  },
  delete: ({ id }: Message) => quietly(RemoveMessage({ id })),
}

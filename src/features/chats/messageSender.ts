import { quietly } from '../../store/operation'
import type { Sender } from '../outbox/outbox'
import { emptyMessageInfo, type Message } from './message'
import { asItWas, CreateMessage, RemoveMessage, UpdateMessage } from './messagesOperations'

export const messageSender: Sender<'message'> = {
  send: ({ id: submissionId, type, groupId, info, unanswered }) =>
    type === 'create'
      ? quietly(CreateMessage({ submissionId, info }))
      : quietly(UpdateMessage({ submissionId, groupId, info, unanswered })),
  talkOf: ({ info }) => `chat ${info.chatId}`,
  blank: ({ chatId }) => ({ ...emptyMessageInfo, chatId }),
  begun: (info, dispatch) => (info.before ? dispatch(asItWas(info.before)) : info),
  isShown: ({ messages }, { id }) =>
    Object.values(messages.messages).some(({ idempotencyKey }) => idempotencyKey === id),
  delete: ({ id }: Message) => quietly(RemoveMessage({ id })),
}

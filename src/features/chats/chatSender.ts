import { quietly } from '../../store/operation'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Chat } from './chat'
import { AddUserToChat, CreateChat, RemoveUserFromChat, UpdateChat } from './chatsOperations'

/** Gives a chat that was just made the people, the name and the picture that its form has now. */
const change =
  ({ info }: SubmissionOf<'chat'>, before: Chat) =>
  async (dispatch: AppDispatch) => {
    const { id: chatId, userId: maker, users } = before
    const newUsers = info.users.filter((uid) => !users.includes(uid))
    const others = users.filter((uid) => uid !== maker && !info.users.includes(uid))
    // New members are added first, for nobody can be removed from a small chat.
    if (newUsers.length > 0) await dispatch(quietly(AddUserToChat({ chatId, newUsers }))).unwrap()
    for (const userId of others) await dispatch(quietly(RemoveUserFromChat({ chatId, userId }))).unwrap()
    return dispatch(quietly(UpdateChat({ before, info }))).unwrap()
  }

export const chatSender: Sender<'chat'> = {
  send: ({ id: submissionId, info }) => quietly(CreateChat({ submissionId, ...info })),
  change,
}

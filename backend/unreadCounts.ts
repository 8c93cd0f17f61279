import type { Notification } from '../protocol/gen/halvex/app/v3/notifications_pb'
import type { Backend } from './backend'
import { chatsOf, takesPart } from './chats'
import { isThere } from './notify'
import { membershipIn } from './rights'
import type { Tables } from './tables'
import { chatFor, countUnread, postsFor } from './unread'

/** The notifications in somebody's list, but for those of deleted records, and of teams and chats that they have left. */
export const listFor = (tables: Tables, uid: number): Notification[] =>
  tables.notifications
    .by('uid', uid)
    .filter(({ groupId }) => !groupId || membershipIn(tables, uid, groupId))
    .filter(
      ({ data }) => data.case !== 'like' || !data.value.chatId || takesPart(tables, uid, data.value.chatId),
    )
    .filter((notification) => isThere(tables, notification))

/** The number of unread things in a team: all together, and in each chat. */
export function countIn(backend: Backend, uid: number, groupId: number | undefined) {
  const { tables } = backend
  const listed = listFor(tables, uid).filter((one) => one.groupId === groupId && !one.read)
  const chats = chatsOf(tables, uid, groupId).map(
    (chat) => [chat.id, countUnread(backend, chatFor(tables, uid, chat))] as const,
  )
  const messages = chats.reduce((all, [, unread]) => all + unread, 0)
  const posts = countUnread(backend, postsFor(tables, uid, groupId))
  const total = listed.length + messages + posts
  return { unread: { groupId, total, messages, posts }, chats: Object.fromEntries(chats) }
}

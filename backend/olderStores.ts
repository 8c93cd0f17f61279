import { Membership_Type } from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { Notification } from '../protocol/gen/halvex/app/v3/notifications_pb'
import type { Backend } from './backend'
import { chatsOf } from './chats'
import { isActive } from './rights'
import { keyOfChat, keyOfPosts, markRead } from './unread'

/**
 * Older stores have a notification of every message and post for each member. Takes from these how far everybody has
 * read, and removes them.
 */
export function takeOverNotifications(backend: Backend): void {
  const { data } = backend
  const taken = data.values<boolean>('taken over')
  if (taken.get('notifications')) return
  data.transaction(() => {
    takeOver(backend)
    taken.put('notifications', true)
  })
}

function takeOver(backend: Backend) {
  const { tables } = backend
  const records = tables.notifications.all().flatMap((record) => placeOf(record) ?? [])
  if (records.length === 0) return

  const firstUnread = new Map<string, number>()
  for (const { id, read, key, about } of records) {
    if (!read && !firstUnread.has(key)) firstUnread.set(key, about)
    tables.notifications.delete(id)
  }
  const lastMessage = tables.messages.last()?.id
  const lastPost = tables.announcements.last()?.id
  const take = (key: string, last: number | undefined) => {
    const first = firstUnread.get(key)
    markRead(backend, { key, latest: () => [] }, first === undefined ? last : first - 1)
  }
  for (const { uid = 0, parentId: groupId } of tables.memberships
    .all()
    .filter(isActive(Membership_Type.GROUP))) {
    take(keyOfPosts(uid, groupId), lastPost)
    for (const { id } of chatsOf(tables, uid, groupId)) take(keyOfChat(uid, id), lastMessage)
  }
}

function placeOf({ id = 0, uid = 0, read, groupId, data }: Notification) {
  if (data.case === 'message')
    return { id, read, key: keyOfChat(uid, data.value.chatId), about: data.value.messageId ?? 0 }
  return data.case === 'post'
    ? { id, read, key: keyOfPosts(uid, groupId), about: data.value.postId ?? 0 }
    : undefined
}

/*
 * Marks old notifications, chats and posts as read for the whole crew in both teams. It has to
 * come last among the additions, since it only reaches what is already there.
 */
import type { Backend } from '../backend'
import { chatsOf } from '../chats'
import { timeOf } from '../dates'
import { chatFor, markRead, postsFor } from '../unread'
import { at } from './days'
import type { Demo } from './team'

/** Whatever the demo team was told of before yesterday, they have read. */
export async function addNotifications({ rowing, running, crew }: Demo, backend: Backend): Promise<void> {
  const { tables } = backend
  // The limit is midnight at the start of yesterday, so yesterday's news stays unread.
  const isOld = ({ createdAt }: { createdAt?: Parameters<typeof timeOf>[0] }) => timeOf(createdAt) < at(-1)
  for (const notification of tables.notifications.all())
    if (isOld(notification)) tables.notifications.put(notification.id ?? 0, { ...notification, read: true })

  for (const { id: groupId } of [rowing, running]) {
    for (const { uid } of crew) {
      const chats = chatsOf(tables, uid, groupId).map((chat) => chatFor(tables, uid, chat))
      // Reads up to the first old entry that latest() yields, or to 0 if there is none.
      for (const place of [...chats, postsFor(tables, uid, groupId)])
        markRead(backend, place, [...place.latest()].find(isOld)?.id ?? 0)
    }
  }
}

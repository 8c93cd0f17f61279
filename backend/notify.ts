import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { NotificationSchema } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'

type News = Pick<
  MessageInitShape<typeof NotificationSchema>,
  'type' | 'data' | 'groupId' | 'title' | 'subtitle' | 'body' | 'imageUrl' | 'parentId' | 'senderId'
>

/** Tells people of something: it stands in their list of notifications, and their open devices hear of it at once. */
export function notify(
  { tables, events }: Pick<Backend, 'tables' | 'events'>,
  uids: Iterable<number>,
  news: News,
) {
  for (const uid of new Set(uids)) {
    const user = tables.users.get(uid)
    if (!user || uid === news.senderId) continue
    const id = tables.notifications.nextId()
    const time = timestampFromMs(now())
    const notification = create(NotificationSchema, {
      ...news,
      id,
      uid,
      read: false,
      createdAt: time,
      updatedAt: time,
    })
    tables.notifications.put(id, notification)
    if (user.firebaseUid) events.send(user.firebaseUid, { notification: id })
  }
}

import type { MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Notification,
  Notification_Type,
  NotificationSchema,
  Notifications,
  type ReadNotificationsRequest,
} from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import { chatsOf, requireChat } from '../chats'
import { timeOf } from '../dates'
import { pageOf } from '../pages'
import { membershipsOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { aboutUnlisted, chatFor, lastUntil, markRead, postsFor } from '../unread'
import { countIn, listFor } from '../unreadCounts'
import { masked } from '../updates'

const { COMMENT, MESSAGE, POST } = Notification_Type

const newestFirst = (one: Notification, other: Notification) =>
  timeOf(other.createdAt) - timeOf(one.createdAt) || (other.id ?? 0) - (one.id ?? 0)

/** People see and read what they themselves were told of. Of messages and posts the chats and the feed tell. */
export const notifications = service(Notifications, (backend) => {
  const { tables } = backend

  /** Tells a person's other devices how much is still unread. */
  function recount({ uid, firebaseUid }: Caller, groupId: number | undefined) {
    const counts = countIn(backend, uid, groupId)
    backend.events.send(firebaseUid, counts)
    return counts.unread
  }

  /** Marks a message or post as read, with all before it, and gives the notification of it. */
  function readUnlisted(caller: Caller, id: number): MessageInitShape<typeof NotificationSchema> {
    const about = aboutUnlisted(id)
    if ('postId' in about) {
      const { groupId, uid: senderId, createdAt } = found(tables.announcements.get(about.postId))
      requireRole(tables, caller, groupId)
      markRead(backend, postsFor(tables, caller.uid, groupId), about.postId)
      return { type: POST, data: { case: 'post', value: about }, groupId, senderId, createdAt }
    }
    const { chatId, uid: senderId, createdAt } = found(tables.messages.get(about.messageId))
    const chat = requireChat(tables, caller, chatId)
    markRead(backend, chatFor(tables, caller.uid, chat), about.messageId)
    const data = { case: 'message', value: { ...about, chatId } } as const
    return { type: MESSAGE, data, groupId: chat.groupId, senderId, createdAt }
  }

  return {
    listNotifications({ uid, groupId, ...page }, caller) {
      if (uid !== caller.uid) throw refuse('These notifications are for somebody else.')
      const listed = listFor(tables, uid).filter(
        (notification) => !groupId || !notification.groupId || notification.groupId === groupId,
      )
      return pageOf(listed.sort(newestFirst), page)
    },

    /** A condition that isn't given is none. */
    readNotifications(request, caller) {
      const { uid } = caller
      const read = (place: Parameters<typeof markRead>[1]) =>
        markRead(backend, place, lastUntil(place.latest(), request.until))
      const isSeen = ({ createdAt }: Notification) =>
        !request.until || timeOf(createdAt) <= timeOf(request.until)
      for (const notification of listFor(tables, uid))
        if (!notification.read && isSeen(notification) && isMeant(notification, request))
          tables.notifications.put(notification.id ?? 0, { ...notification, read: true })
      for (const id of request.notificationIds) if (id < 0) readUnlisted(caller, id)

      for (const { parentId: groupId } of membershipsOf(tables, uid)) {
        if (isMeant({ type: POST, groupId }, request)) read(postsFor(tables, uid, groupId))
        for (const chat of chatsOf(tables, uid, groupId)) {
          const news = {
            type: MESSAGE,
            groupId,
            data: { case: 'message', value: { chatId: chat.id } },
          } as const
          if (isMeant(news, request)) read(chatFor(tables, uid, chat))
        }
      }
      return recount(caller, request.groupId)
    },

    updateNotification(request, caller) {
      const { id = 0 } = request
      const time = timestampFromMs(now())
      if (id < 0) {
        const notification = readUnlisted(caller, id)
        recount(caller, notification.groupId)
        return { title: '', body: '', ...notification, id, uid: caller.uid, read: true, updatedAt: time }
      }
      const stored = tables.notifications.get(id)
      if (stored?.uid !== caller.uid) throw refuse('This notification no longer exists.', Code.NotFound)
      const notification = masked(NotificationSchema, stored, request, ['read'])
      notification.updatedAt = time
      tables.notifications.put(id, notification)
      recount(caller, notification.groupId)
      return notification
    },

    getUnreadNotificationsCounters: (_, { uid }) => ({
      items: membershipsOf(tables, uid).map(({ parentId }) => countIn(backend, uid, parentId).unread),
    }),
  }
})

const found = <Item>(item: Item | undefined): Item => {
  if (!item) throw refuse('This notification no longer exists.', Code.NotFound)
  return item
}

type About = Pick<
  MessageInitShape<typeof NotificationSchema>,
  'id' | 'type' | 'groupId' | 'parentId' | 'data'
>

function isMeant(
  { id = 0, type, groupId, parentId, data }: About,
  request: ReadNotificationsRequest,
): boolean {
  const like = data?.case === 'like' ? data.value : undefined
  const chatId = data?.case === 'message' ? data.value.chatId : like?.chatId
  const is = <Value>(wanted: Value | undefined, value: Value | undefined) =>
    wanted === undefined || value === wanted
  return (
    (request.notificationIds.length === 0 || request.notificationIds.includes(id)) &&
    !request.excludedTypes.includes(type ?? COMMENT) &&
    is(request.groupId, groupId) &&
    is(request.type, type) &&
    is(request.chatId, chatId) &&
    is(request.parentId, parentId) &&
    is(request.likeType, like?.type)
  )
}

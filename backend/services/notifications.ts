import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  type Notification,
  Notification_Type,
  NotificationSchema,
  Notifications,
  type ReadNotificationsRequest,
} from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import { pageOf } from '../pages'
import { activeMemberships, refuse } from '../rights'
import { service } from '../service'
import { masked } from '../updates'

const { MESSAGE, POST } = Notification_Type

const timeOf = ({ createdAt }: Notification) => (createdAt ? timestampMs(createdAt) : 0)
const newestFirst = (one: Notification, other: Notification) =>
  timeOf(other) - timeOf(one) || (other.id ?? 0) - (one.id ?? 0)

/** People see and read what they themselves were told of. */
export const notifications = service(Notifications, ({ tables }) => {
  const of = (uid: number) => tables.notifications.all().filter((notification) => notification.uid === uid)

  function unreadIn(groupId: number | undefined, own: readonly Notification[]) {
    const unread = own.filter((notification) => notification.groupId === groupId && !notification.read)
    return {
      groupId,
      total: unread.length,
      messages: unread.filter(({ type }) => type === MESSAGE).length,
      posts: unread.filter(({ type }) => type === POST).length,
    }
  }

  return {
    /** Messages and posts aren't listed: the chats and the feed tell of them. */
    listNotifications({ uid, groupId, ...page }, caller) {
      if (uid !== caller.uid) throw refuse('These notifications are for somebody else.')
      const listed = of(uid)
        .filter(({ type }) => type !== MESSAGE && type !== POST)
        .filter((notification) => !groupId || !notification.groupId || notification.groupId === groupId)
      return pageOf(listed.sort(newestFirst), page)
    },

    readNotifications(request, { uid }) {
      for (const notification of of(uid))
        if (!notification.read && isMeant(notification, request))
          tables.notifications.put(notification.id ?? 0, { ...notification, read: true })
      return unreadIn(request.groupId, of(uid))
    },

    updateNotification(request, caller) {
      const stored = tables.notifications.get(request.id ?? 0)
      if (stored?.uid !== caller.uid) throw refuse('This notification no longer exists.', Code.NotFound)
      const notification = masked(NotificationSchema, stored, request, ['read'])
      notification.updatedAt = timestampFromMs(now())
      tables.notifications.put(notification.id ?? 0, notification)
      return notification
    },

    getUnreadNotificationsCounters(_, { uid }) {
      const own = of(uid)
      const groups = activeMemberships(tables, Membership_Type.GROUP).filter((group) => group.uid === uid)
      return { items: groups.map(({ parentId }) => unreadIn(parentId, own)) }
    },
  }
})

function isMeant({ id = 0, type, groupId, data }: Notification, request: ReadNotificationsRequest): boolean {
  const like = data.case === 'like' ? data.value : undefined
  const chatId = data.case === 'message' ? data.value.chatId : like?.chatId
  return (
    groupId === request.groupId &&
    (request.notificationIds.length === 0 || request.notificationIds.includes(id)) &&
    !request.excludedTypes.includes(type ?? Notification_Type.COMMENT) &&
    (request.type === undefined || type === request.type) &&
    (request.chatId === undefined || chatId === request.chatId) &&
    (request.parentId === undefined || like?.parentId === request.parentId) &&
    (request.likeType === undefined || like?.type === request.likeType)
  )
}

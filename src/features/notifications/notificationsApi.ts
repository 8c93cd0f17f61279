import { Announcement_Type } from '../../../protocol/gen/halvex/app/v3/announcements_pb'
import { Like_Type } from '../../../protocol/gen/halvex/app/v3/likes_pb'
import {
  Notification_Type,
  type Notification as NotificationMessage,
  Notifications,
  type UnreadNotificationCount as UnreadCountMessage,
} from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, timestampOf, UnreadableRecord, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { wireAvailabilityType } from '../calendar/availabilitiesApi'
import { messageInfoTypes } from '../chats/messagesApi'
import { likeTypes } from '../likes/likesApi'
import { reportTypes } from '../reports/reportsApi'
import type {
  Notification,
  NotificationData,
  NotificationType,
  ReadFilter,
  UnreadNotificationCount,
} from './notification'

const wireType = wireEnum<NotificationType>({
  comment: Notification_Type.COMMENT,
  announcement: Notification_Type.ANNOUNCEMENT,
  workout: Notification_Type.WORKOUT,
  message: Notification_Type.MESSAGE,
  note: Notification_Type.NOTE,
  like: Notification_Type.LIKE,
  workoutShare: Notification_Type.WORKOUT_SHARE,
  report: Notification_Type.REPORT,
  post: Notification_Type.POST,
  calendar: Notification_Type.CALENDAR_ENTRY,
  availability: Notification_Type.AVAILABILITY,
  user: Notification_Type.USER,
})

const pageSize = 20

export function createNotificationsApi(gateway: Gateway) {
  const notifications = gateway.client(Notifications)
  return {
    /** The newest first; an empty token ends the list. */
    async listNotifications(page: { uid: number; groupId?: number; pageToken?: string }) {
      const { items, nextPageToken = '' } = await notifications.listNotifications({ ...page, pageSize })
      return { notifications: gateway.records(items, notificationFrom), nextPageToken }
    },

    /** Gives what is still unread in the team. */
    async readNotifications(read: ReadFilter) {
      const { excludedTypes = [], type, likeType, notificationIds, until, ...filter } = read
      return unreadCountFrom(
        await notifications.readNotifications({
          ...filter,
          notificationIds: [...(notificationIds ?? [])],
          excludedTypes: excludedTypes.map(wireType.to),
          type: type && wireType.to(type),
          likeType: likeType && likeTypes.to(likeType),
          until: until === undefined ? undefined : timestampOf(until),
        }),
      )
    },

    /** Of every team that the user belongs to. */
    getUnreadCount: async () =>
      (await notifications.getUnreadNotificationsCounters({})).items.map(unreadCountFrom),

    /** Marks one as read. */
    updateNotification: async (id: number) =>
      notificationFrom(
        await notifications.updateNotification({ id, read: true, updateMask: { paths: ['read'] } }),
      ),
  }
}

const unreadCountFrom = ({
  total = 0,
  messages = 0,
  posts = 0,
  groupId = 0,
}: UnreadCountMessage): Complete<UnreadNotificationCount> => ({ total, messages, posts, groupId })

const notificationFrom = (message: NotificationMessage): Complete<Notification> => ({
  id: message.id ?? 0,
  uid: message.uid ?? 0,
  read: message.read ?? false,
  title: message.title ?? '',
  subtitle: message.subtitle,
  body: message.body ?? '',
  imageUrl: message.imageUrl,
  parentId: message.parentId,
  senderId: message.senderId,
  type: wireType.need(message.type ?? Notification_Type.COMMENT, 'kind of notification'),
  data: dataFrom(message),
  groupId: message.groupId,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

const announcementType = wireEnum({
  plain: Announcement_Type.PLAIN,
  video: Announcement_Type.VIDEO,
  workout: Announcement_Type.WORKOUT,
})

function dataFrom({ data, id }: NotificationMessage): NotificationData {
  switch (data.case) {
    case 'comment': {
      const { commentId = 0, announcementId = 0, mentions } = data.value
      return { runtimeType: data.case, commentId, announcementId, mentions }
    }
    case 'announcement': {
      const { announcementId = 0, mentions } = data.value
      const type = announcementType.need(data.value.announcementType, 'kind of post')
      return { runtimeType: data.case, announcementId, announcementType: type, mentions }
    }
    case 'workout': {
      const { workoutId = 0, mentions } = data.value
      return { runtimeType: data.case, workoutId, mentions }
    }
    case 'message': {
      const { messageId = 0, chatId = 0, mentions, addedOrRemovedUsers } = data.value
      return {
        runtimeType: data.case,
        messageId,
        chatId,
        mentions,
        infoType: messageInfoTypes.from(data.value.infoType),
        addedOrRemovedUsers,
      }
    }
    case 'note':
      return { runtimeType: data.case, noteId: data.value.noteId ?? 0 }
    case 'workoutShare': {
      const { workoutShareId = 0, workoutId = 0 } = data.value
      return { runtimeType: data.case, workoutShareId, workoutId }
    }
    case 'report': {
      const { reportId, reportedUid = 0, commentId, workoutId, announcementId, messageId } = data.value
      const type = reportTypes.need(data.value.type, 'kind of report')
      const about = { commentId, workoutId, announcementId, messageId }
      return { runtimeType: data.case, reportId, type, reportedUid, ...about }
    }
    case 'like': {
      const { likeId, parentId = 0, chatId, announcementId } = data.value
      const type = likeTypes.need(data.value.type ?? Like_Type.ANNOUNCEMENT, 'kind of like')
      return { runtimeType: data.case, likeId, parentId, type, chatId, announcementId }
    }
    case 'post':
      return { runtimeType: data.case, postId: data.value.postId ?? 0 }
    case 'calendar':
      return { runtimeType: data.case, calendarId: data.value.calendarId ?? 0 }
    case 'availability': {
      const { calendarId = 0, availabilityId = 0 } = data.value
      const type = wireAvailabilityType.need(data.value.type, 'availability')
      return { runtimeType: data.case, calendarId, availabilityId, type }
    }
    case 'user':
      return { runtimeType: data.case, userId: data.value.userId ?? 0 }
    case undefined:
      throw new UnreadableRecord(`Notification ${id} is about nothing`)
  }
}

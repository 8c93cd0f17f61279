import type { AnnouncementType } from '../announcements/announcement'
import type { AvailabilityType } from '../calendar/availability'
import type { MessageInfoType } from '../chats/message'
import type { LikeType } from '../likes/like'
import type { ReportType } from '../reports/report'

/** The subject of a notification, with the ids that lead there. */
export type NotificationData =
  | {
      readonly runtimeType: 'comment'
      readonly commentId: number
      /** The post that it is on. */
      readonly announcementId: number
      readonly mentions: readonly number[]
    }
  | {
      readonly runtimeType: 'announcement'
      readonly announcementId: number
      readonly announcementType: AnnouncementType
      readonly mentions: readonly number[]
    }
  | { readonly runtimeType: 'workout'; readonly workoutId: number; readonly mentions: readonly number[] }
  | {
      readonly runtimeType: 'message'
      readonly messageId: number
      readonly chatId: number
      readonly mentions: readonly number[]
      /** Set when the chat itself tells of a change, such as a new member. */
      readonly infoType?: MessageInfoType
      readonly addedOrRemovedUsers: readonly number[]
    }
  | { readonly runtimeType: 'note'; readonly noteId: number }
  | {
      readonly runtimeType: 'like'
      readonly likeId?: number
      /** The liked post, comment or message. */
      readonly parentId: number
      readonly type: LikeType
      /** The chat of a liked message. */
      readonly chatId?: number
      /** The post of a liked comment. */
      readonly announcementId?: number
    }
  | { readonly runtimeType: 'workoutShare'; readonly workoutShareId: number; readonly workoutId: number }
  | {
      readonly runtimeType: 'report'
      readonly reportId?: number
      readonly type: ReportType
      readonly reportedUid: number
      readonly commentId?: number
      readonly workoutId?: number
      readonly announcementId?: number
      readonly messageId?: number
    }
  | { readonly runtimeType: 'post'; readonly postId: number }
  | { readonly runtimeType: 'calendar'; readonly calendarId: number }
  | {
      readonly runtimeType: 'availability'
      readonly calendarId: number
      readonly availabilityId: number
      readonly type: AvailabilityType
    }
  | { readonly runtimeType: 'user'; readonly userId: number }

export const notificationTypes = [
  'comment',
  'announcement',
  'workout',
  'message',
  'note',
  'like',
  'workoutShare',
  'report',
  'post',
  'calendar',
  'availability',
  'user',
] as const satisfies readonly NotificationData['runtimeType'][]

export type NotificationType = (typeof notificationTypes)[number]

/** A notification for the signed-in user. */
export interface Notification {
  readonly id: number
  /** Whom it is for. */
  readonly uid: number
  readonly read: boolean
  readonly title: string
  readonly subtitle?: string
  readonly body: string
  readonly imageUrl?: string
  readonly parentId?: number
  /** Whose doing it tells of. */
  readonly senderId?: number
  readonly type: NotificationType
  readonly data: NotificationData
  /** The team that it belongs to. */
  readonly groupId?: number
  readonly createdAt: number
  readonly updatedAt: number
}

const noRecord = -1

/** Whether the gateway keeps it. Some pushes only say something once. */
export const isKept = ({ id }: Pick<Notification, 'id'>): boolean => id !== noRecord

/** How many notifications of a team are unread: all of them, and how many of those tell of messages and posts. */
export interface UnreadNotificationCount {
  readonly total: number
  readonly messages: number
  readonly posts: number
  readonly groupId: number
}

/** The same with one notification more, or one less. */
export function countAs(
  { total, messages, posts, groupId }: UnreadNotificationCount,
  { type }: Pick<Notification, 'type'>,
  change: 1 | -1,
): UnreadNotificationCount {
  const changed = (count: number, isMeant = true) => (isMeant ? Math.max(0, count + change) : count)
  return {
    total: changed(total),
    messages: changed(messages, type === 'message'),
    posts: changed(posts, type === 'post'),
    groupId,
  }
}

/** Which notifications are read together: those of a team to which all of this applies. */
export interface ReadFilter {
  readonly groupId: number
  /** Only these; without any, all. */
  readonly notificationIds?: readonly number[]
  readonly excludedTypes?: readonly NotificationType[]
  readonly type?: NotificationType
  readonly chatId?: number
  /** Only the likes of this post, comment or message. */
  readonly parentId?: number
  readonly likeType?: LikeType
  /** When the last thing was made that the user has seen. On a slow line others may come before this is told. */
  readonly until?: number
}

export function isMeant({ id, type, data, groupId, createdAt }: Notification, filter: ReadFilter): boolean {
  const { notificationIds = [], excludedTypes = [], chatId, parentId, likeType, until = Infinity } = filter
  return (
    groupId === filter.groupId &&
    createdAt <= until &&
    (notificationIds.length === 0 || notificationIds.includes(id)) &&
    !excludedTypes.includes(type) &&
    (filter.type === undefined || type === filter.type) &&
    (chatId === undefined || ('chatId' in data && data.chatId === chatId)) &&
    (parentId === undefined || ('parentId' in data && data.parentId === parentId)) &&
    (likeType === undefined || (data.runtimeType === 'like' && data.type === likeType))
  )
}

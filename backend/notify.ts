import { create, type MessageInitShape, toJson } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { MembershipRole } from '../protocol/gen/halvex/app/v3/memberships_pb'
import { type Notification, NotificationSchema } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { type User, User_Settings_Status } from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import { personName } from './people'
import { levelOf, membershipIn } from './rights'
import type { Tables } from './tables'

type News = Pick<
  MessageInitShape<typeof NotificationSchema>,
  'type' | 'data' | 'groupId' | 'title' | 'subtitle' | 'body' | 'imageUrl' | 'parentId' | 'senderId' | 'read'
>

/**
 * Tells people of something: it stands in their list of notifications, and their open devices hear of it at once. It
 * begins with the name of who did it, unless it has another title. One that is read from the start is for their open
 * apps alone.
 */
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
      title: personName(tables, news.senderId),
      body: '',
      read: false,
      ...news,
      id,
      uid,
      createdAt: time,
      updatedAt: time,
    })
    tables.notifications.put(id, notification)
    queueMicrotask(() => {
      // The call that it tells of may have failed after all.
      if (!user.firebaseUid || !tables.notifications.get(id)) return
      events.send(user.firebaseUid, {
        notification: asPushed(notification),
        isPush: !notification.read && wantsPush(tables, user, notification),
      })
    })
  }
}

/** Whether the user's settings let it ring. Their list has it in any case. */
function wantsPush(tables: Tables, user: User, { data, senderId, groupId }: Notification): boolean {
  const { settings } = user
  if (!user.notificationsOptIn) return false
  if (data.case === 'calendar' || data.case === 'availability') {
    if (!settings?.notifySchedule) return false
  } else if (data.case === 'post' || data.case === 'announcement') {
    if (!settings?.notifyPosts) return false
  } else if (data.case === 'message') {
    if (settings?.mutedChats.includes(data.value.chatId ?? 0)) return false
  }
  // A coach is always heard.
  const sender = senderId === undefined ? undefined : membershipIn(tables, senderId, groupId)
  if (levelOf(sender?.role) >= levelOf(MembershipRole.COACH)) return true

  const isOver = settings?.end && timestampMs(settings.end) <= now()
  if (settings?.status === User_Settings_Status.MUTE && !isOver) return false
  if (data.case === 'message') return settings?.notifyChat ?? false
  if (data.case === 'like') return settings?.notifyLikes ?? false
  if (data.case !== 'comment') return true
  const post = tables.announcements.get(data.value.announcementId ?? 0)
  return (post?.uid === user.uid ? settings?.notifyComments : settings?.notifyChainComments) ?? false
}

/** A notification as push messages carry it: plain JSON, with enumerations and times as the app writes them. */
function asPushed(notification: Notification) {
  const kind = notification.data.case ?? ''
  const { [kind]: data, ...fields } = toJson(NotificationSchema, notification) as Record<string, unknown>
  return {
    ...fields,
    type: kind,
    data: {
      ...Object.fromEntries(
        Object.entries(data ?? {}).map(([name, value]) => [
          name,
          /type$/i.test(name) ? nameOf(value) : value,
        ]),
      ),
      runtimeType: kind,
    },
    createdAt: String(fields.createdAt).replace('Z', ''),
    updatedAt: String(fields.updatedAt).replace('Z', ''),
  }
}

/** `toBeDetermined` for `TYPE_TO_BE_DETERMINED`. */
const nameOf = (value: string) =>
  value
    .replace(/^(INFO_)?TYPE_/, '')
    .toLowerCase()
    .replace(/_(.)/g, (_, letter: string) => letter.toUpperCase())

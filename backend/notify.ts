import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { type Notification, NotificationSchema } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import type { Table } from './data/table'
import { personName } from './people'
import { asPushed, ringsFor } from './pushes'
import { isCoach, membershipIn, membersOf } from './rights'
import { isShown, readersOf, sharesOf, shownPost } from './shown'
import type { Tables } from './tables'
import { unlistedId } from './unread'

type News = Pick<
  MessageInitShape<typeof NotificationSchema>,
  'type' | 'data' | 'groupId' | 'title' | 'subtitle' | 'body' | 'imageUrl' | 'parentId' | 'senderId' | 'read'
>

/** A phone takes pushes of 4 kB. */
const longestBody = 1000

/**
 * Tells people of something: it stands in their list of notifications, and their open devices hear of it at once. It
 * begins with the name of who did it, unless it has another title. What belongs to a team reaches its members alone.
 *
 * News that is `read` from the start is for open apps: it stands nowhere, and without a text no phone rings.
 */
export function notify(
  { tables, events }: Pick<Backend, 'tables' | 'events'>,
  uids: Iterable<number>,
  news: News,
): void {
  const { senderId, groupId, body } = news
  const time = timestampFromMs(now())
  const notification = create(NotificationSchema, {
    title: body === undefined ? '' : personName(tables, senderId),
    read: false,
    ...news,
    body: shortened(body ?? ''),
    createdAt: time,
    updatedAt: time,
  })
  const team = groupId ? membersOf(tables, groupId) : undefined
  const people = [...new Set(uids)].flatMap((uid) => {
    const isMeant = uid !== senderId && (!team || team.has(uid))
    return (isMeant && tables.users.get(uid)) || []
  })
  const told = people.map((user) => ({ user, id: keep(tables, { ...notification, uid: user.uid }) }))

  queueMicrotask(() => {
    // The call of which a notification tells may have failed after all.
    if (!isThere(tables, notification)) return
    try {
      const pushed = asPushed(notification)
      const rings = ringsFor(tables, notification)
      for (const { user, id } of told)
        if (user.firebaseUid)
          events.send(user.firebaseUid, {
            notification: { ...pushed, id, uid: user.uid },
            isPush: rings(user),
          })
    } catch (error) {
      // A push that fails must not fail anything else: nobody waits for it.
      console.error(error)
    }
  })
}

/** Puts a notification into somebody's list, and gives its number. The chats and the feed tell of what is new there. */
function keep({ notifications }: Tables, notification: Notification): number | undefined {
  const { data, read } = notification
  if (read) return undefined
  if (data.case === 'message') return unlistedId.ofMessage(data.value.messageId)
  if (data.case === 'post') return unlistedId.ofPost(data.value.postId)
  const id = notifications.nextId()
  notifications.put(id, { ...notification, id })
  return id
}

const shortened = (text: string) =>
  // The cut isn't made within a letter that takes two places.
  text.length > longestBody ? `${text.slice(0, longestBody).replace(/[\ud800-\udbff]$/, '')}…` : text

/** Whether the record that a notification is about is stored. It may be hidden for a while, as a post whose author left. */
export function isStored(tables: Tables, { data }: Notification): boolean {
  const { announcements, calendarEntries, comments, likes, messages, notes, workouts } = tables
  const has = (table: Pick<Table<unknown>, 'get'>, id = 0) => table.get(id) !== undefined
  switch (data.case) {
    case 'comment':
      return has(comments, data.value.commentId)
    case 'announcement':
      return has(announcements, data.value.announcementId)
    case 'post':
      return has(announcements, data.value.postId)
    case 'workout':
    case 'workoutShare':
      return has(workouts, data.value.workoutId)
    case 'message':
      return has(messages, data.value.messageId)
    case 'like':
      return has(likes, data.value.likeId)
    case 'calendar':
    case 'availability':
      return has(calendarEntries, data.value.calendarId)
    case 'note':
      return has(notes, data.value.noteId)
    case 'report':
    case 'user':
    case undefined:
      return true
  }
}

/** Whether somebody can still see what a notification tells them of. */
export function isThere(tables: Tables, notification: Notification): boolean {
  const { data, groupId, uid } = notification
  const { announcements, comments, notes, workouts } = tables
  // Whoever is a supporter by now sees no posts any more. Before anybody has it, it is for all.
  const isReader = uid === undefined || readersOf(tables, groupId).has(uid)
  /** Comments and likes below a post go with it. */
  const isBelowShown = (postId = 0) => {
    const post = announcements.get(postId)
    return isReader && (!post || isShown(tables, post))
  }
  if (!isStored(tables, notification)) return false
  switch (data.case) {
    case 'comment':
      return isBelowShown(comments.get(data.value.commentId ?? 0)?.announcementId)
    case 'announcement':
      return isReader && shownPost(tables, data.value.announcementId) !== undefined
    case 'post':
      return isReader && shownPost(tables, data.value.postId) !== undefined
    case 'workout':
    case 'workoutShare': {
      const { workoutId } = data.value
      const isShared = () => sharesOf(tables, workoutId).some((share) => share.groupId === groupId)
      return !groupId || (isReader && isShared()) || workouts.get(workoutId ?? 0)?.uid === uid
    }
    case 'like':
      return data.value.chatId !== undefined || isBelowShown(data.value.announcementId)
    case 'note':
      return !notes.get(data.value.noteId ?? 0)?.isCoachOnly
    case 'report':
      return uid === undefined || isCoach(membershipIn(tables, uid, groupId)?.role)
    default:
      return true
  }
}

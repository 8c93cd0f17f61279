import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { type Notification, NotificationSchema } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import { personName } from './people'
import { asPushed, ringsFor } from './pushes'
import { membersOf } from './rights'
import { isShown, sharesOf, shownPost } from './shown'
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

/** Whether what a notification is about is still there. */
export function isThere(tables: Tables, { data, groupId, uid }: Notification): boolean {
  const { announcements, calendarEntries, comments, likes, messages, notes, workouts } = tables
  /** Comments and likes below a post go with it. */
  const isBelowShown = (postId = 0) => {
    const post = announcements.get(postId)
    return !post || isShown(tables, post)
  }
  switch (data.case) {
    case 'comment': {
      const comment = comments.get(data.value.commentId ?? 0)
      return comment !== undefined && isBelowShown(comment.announcementId)
    }
    case 'announcement':
      return shownPost(tables, data.value.announcementId) !== undefined
    case 'post':
      return shownPost(tables, data.value.postId) !== undefined
    case 'workout':
    case 'workoutShare': {
      const { workoutId } = data.value
      const workout = workouts.get(workoutId ?? 0)
      const isSeen = !groupId || sharesOf(tables, workoutId).some((share) => share.groupId === groupId)
      return workout !== undefined && (isSeen || workout.uid === uid)
    }
    case 'message':
      return messages.get(data.value.messageId ?? 0) !== undefined
    case 'like':
      return likes.get(data.value.likeId ?? 0) !== undefined && isBelowShown(data.value.announcementId)
    case 'calendar':
    case 'availability':
      return calendarEntries.get(data.value.calendarId ?? 0) !== undefined
    case 'note': {
      const note = notes.get(data.value.noteId ?? 0)
      return note !== undefined && !note.isCoachOnly
    }
    case 'report':
    case 'user':
    case undefined:
      return true
  }
}

import { Membership_Type } from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { Notification } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { inWeekOf, type WeeklyEvent } from '../src/lib/series'
import type { Backend } from './backend'
import { timesOf, withTimes } from './calendar/eventTimes'
import { chatsOf } from './chats'
import { isActive } from './rights'
import { keyOfChat, keyOfPosts, markRead } from './unread'

/** The migrations of stored records: brings what an older store has in another way to how it is kept now, each once. */
export function takeOver(backend: Backend): void {
  const { data } = backend
  const taken = data.values<boolean>('taken over')
  for (const [name, bringOver] of Object.entries({ notifications, usualTimes })) {
    if (taken.get(name)) continue
    data.transaction(() => {
      bringOver(backend)
      taken.put(name, true)
    })
  }
}

/**
 * Events that were moved by themselves haven't always kept when they would be otherwise. It still shows: no other one of
 * the series comes at the time that such an event has, while others have one in common.
 */
function usualTimes({ tables: { calendarEntries } }: Backend) {
  for (const parentId of new Set(calendarEntries.all().flatMap(({ parentId }) => parentId ?? []))) {
    const entries = calendarEntries.by('parentId', parentId)
    const series = entries.map(timesOf)
    const isShared = (event: WeeklyEvent) =>
      series.some((other) => {
        const { start, end } = inWeekOf(other, event)
        return other.start !== event.start && start === event.start && end === event.end
      })
    const regular = series.filter(isShared)
    for (const entry of entries) {
      const event = timesOf(entry)
      if (event.usual || isShared(event)) continue
      // From some week on a series may have had another time.
      const [nearest] = regular.toSorted((one, other) => distance(one, event) - distance(other, event))
      if (nearest)
        calendarEntries.put(entry.id ?? 0, withTimes(entry, { ...event, usual: inWeekOf(nearest, event) }))
    }
  }
}

const distance = (one: WeeklyEvent, other: WeeklyEvent) => Math.abs(one.start - other.start)

/**
 * There was a notification of every message and post for each member. Takes from these how far everybody has read, and
 * removes them.
 */
function notifications(backend: Backend) {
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

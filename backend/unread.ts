import type { Timestamp } from '@bufbuild/protobuf/wkt'
import { type Announcement, Announcement_Type } from '../protocol/gen/halvex/app/v3/announcements_pb'
import { type Chat, Chat_Type } from '../protocol/gen/halvex/app/v3/chats_pb'
import type { Message } from '../protocol/gen/halvex/app/v3/messages_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import { timeOf } from './dates'
import { memoized } from './memoized'
import { membershipIn } from './rights'
import { readersOf, whoLeft } from './shown'
import type { Tables } from './tables'

/**
 * A chat or a team's posts, as one person reads them. These are for many, so nobody has a record of each that says
 * whether they have read it: what is new follows from how far they have read, and from what is still there.
 */
interface Place<Item> {
  readonly key: string
  /** The items of the place, the last one first. */
  readonly latest: () => Iterable<Item>
  /** The beginning of their part in it: older items were never for them. */
  readonly since: Timestamp | undefined
  readonly isNews: (item: Item) => boolean
}

interface Dated {
  readonly id?: number
  readonly createdAt?: Timestamp
}

export const keyOfChat = (uid: number, chatId: number | undefined) => `${uid} chat ${chatId}`
export const keyOfPosts = (uid: number, groupId: number | undefined) => `${uid} posts ${groupId}`

export function chatFor(tables: Tables, uid: number, { id, type, groupId }: Chat): Place<Message> {
  const member = membershipIn(tables, uid, groupId)
  return {
    key: keyOfChat(uid, id),
    latest: () => tables.messages.latest('chatId', id),
    // A new role brings new chats.
    since: type === Chat_Type.ROLE ? member?.updatedAt : member?.start,
    // Of the chat's own lines only the one counts by which somebody came into it.
    isNews: ({ uid: author, isRemoved, infoType, change }) =>
      author !== uid &&
      !isRemoved &&
      (!infoType || (change.case === 'usersAdded' && change.value.uids.includes(uid))),
  }
}

export function postsFor(tables: Tables, uid: number, groupId: number | undefined): Place<Announcement> {
  return {
    key: keyOfPosts(uid, groupId),
    latest: () =>
      readersOf(tables, groupId).has(uid)
        ? shownAmong(tables.announcements.latest('groupId', groupId), whoLeft(tables, groupId))
        : [],
    since: membershipIn(tables, uid, groupId)?.start,
    // Posts of workouts are news to nobody, and people who are mentioned have a notification.
    isNews: ({ type, uid: author, mentions }) =>
      type !== Announcement_Type.WORKOUT && author !== uid && !mentions.includes(uid),
  }
}

const shownAmong = memoized((posts: Iterable<Announcement>, left: ReadonlySet<number>) => ({
  *[Symbol.iterator]() {
    for (const post of posts) if (!left.has(post.uid ?? 0)) yield post
  },
}))

/** The last that somebody has read of a place, and when they did. */
interface Mark {
  readonly id: number
  readonly at: number
}

const marksOf = ({ data }: Backend) => data.values<Mark>('readUpTo')

/** The counts of each place, until something changes there: each start of the app asks for them more than once. */
const counted = new WeakMap<object, Map<string, number>>()

/** How many items of a place are new to its reader. */
export function countUnread<Item extends Dated>(backend: Backend, place: Place<Item>): number {
  const mark = marksOf(backend).get(place.key)
  const start = timeOf(place.since)
  const latest = place.latest()
  const counts = counted.get(latest) ?? new Map<string, number>()
  counted.set(latest, counts)
  const reader = `${place.key} ${mark?.id} ${mark?.at} ${start}`
  const count = counts.get(reader) ?? countNew(latest, place, mark, start)
  counts.set(reader, count)
  return count
}

function countNew<Item extends Dated>(
  latest: Iterable<Item>,
  { isNews }: Place<Item>,
  mark: Mark | undefined,
  start: number,
): number {
  // A mark from before somebody left and came back counts no more.
  const isOld =
    mark && mark.at >= start
      ? ({ id = 0 }: Item) => id <= mark.id
      : ({ createdAt }: Item) => timeOf(createdAt) < start
  let count = 0
  for (const item of latest) {
    if (isOld(item)) break
    if (isNews(item)) count++
  }
  return count
}

/** Remembers that somebody has read a place, or read it up to one of its items. Nothing becomes unread again. */
export function markRead(
  backend: Backend,
  { key, latest }: Pick<Place<Dated>, 'key' | 'latest'>,
  upTo = lastUntil(latest()),
): void {
  if (upTo === 0) return
  const marks = marksOf(backend)
  marks.put(key, { id: Math.max(upTo, marks.get(key)?.id ?? 0), at: now() })
}

/** The last item that was there at a moment, or is now. */
export function lastUntil(latest: Iterable<Dated>, moment?: Timestamp): number {
  for (const { id = 0, createdAt } of latest) if (!moment || timeOf(createdAt) <= timeOf(moment)) return id
  return 0
}

/** Messages and posts have notifications without a record. Their numbers are made from the items' own, below zero. */
export const unlistedId = {
  ofMessage: (id = 0): number => -2 * id - 1,
  ofPost: (id = 0): number => -2 * id,
}

/** The message or post that a notification with such a number is about. */
export const aboutUnlisted = (id: number): { messageId: number } | { postId: number } =>
  id % 2 === 0 ? { postId: -id / 2 } : { messageId: -(id + 1) / 2 }

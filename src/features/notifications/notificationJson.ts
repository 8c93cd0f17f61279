import { isObject } from '../../platform/localStore'
import {
  type Notification,
  type NotificationData,
  notificationTypes,
  type UnreadNotificationCount,
} from './notification'

/** Takes one value out of a push, or throws. */
type Read<Value> = (value: unknown) => Value

function number(value: unknown): number {
  if (typeof value !== 'number') throw new TypeError('A number is missing')
  return Math.trunc(value)
}

function text(value: unknown): string {
  if (typeof value !== 'string') throw new TypeError('A text is missing')
  return value
}

/** Times come as UTC, without saying so. */
function time(value: unknown): number {
  const parsed = Date.parse(`${text(value)}Z`)
  if (Number.isNaN(parsed)) throw new TypeError('A time can’t be read')
  return parsed
}

const optional =
  <Value>(read: Read<Value>): Read<Value | undefined> =>
  (value) =>
    value === undefined || value === null ? undefined : read(value)

const numbers: Read<readonly number[]> = (value) => {
  if (value === undefined || value === null) return []
  if (!Array.isArray(value)) throw new TypeError('A list is missing')
  return value.map(number)
}

const oneOf =
  <const Name extends string>(...names: readonly Name[]): Read<Name> =>
  (value) => {
    const name = names.find((each) => each === value)
    if (name === undefined) throw new TypeError(`${value} is unknown`)
    return name
  }

type Fields<Data> = { readonly [Name in Exclude<keyof Data, 'runtimeType'>]-?: Read<Data[Name]> }

/** The fields of each kind. */
const kinds: {
  readonly [Kind in NotificationData['runtimeType']]: Fields<Extract<NotificationData, { runtimeType: Kind }>>
} = {
  comment: { commentId: number, announcementId: number, mentions: numbers },
  announcement: {
    announcementId: number,
    announcementType: oneOf('plain', 'video', 'workout'),
    mentions: numbers,
  },
  workout: { workoutId: number, mentions: numbers },
  message: {
    messageId: number,
    chatId: number,
    mentions: numbers,
    infoType: optional(
      oneOf(
        'imageChange',
        'nameChange',
        'descriptionChange',
        'userAdded',
        'userRemoved',
        'userJoinedTeam',
        'userLeftTeam',
      ),
    ),
    addedOrRemovedUsers: numbers,
  },
  note: { noteId: number },
  like: {
    likeId: optional(number),
    parentId: number,
    type: oneOf('announcement', 'comment', 'message'),
    chatId: optional(number),
    announcementId: optional(number),
  },
  workoutShare: { workoutShareId: number, workoutId: number },
  report: {
    reportId: optional(number),
    type: oneOf('comment', 'workout', 'user', 'announcement', 'message'),
    reportedUid: number,
    commentId: optional(number),
    workoutId: optional(number),
    announcementId: optional(number),
    messageId: optional(number),
  },
  post: { postId: number },
  calendar: { calendarId: number },
  availability: {
    calendarId: number,
    availabilityId: number,
    type: oneOf('available', 'unavailable', 'toBeDetermined'),
  },
  user: { userId: number },
}

const fields: Fields<Omit<Notification, 'data'>> = {
  id: (value) => optional(number)(value) ?? -1,
  uid: number,
  read: (value) => value === true,
  title: text,
  subtitle: optional(text),
  body: text,
  imageUrl: optional(text),
  parentId: optional(number),
  senderId: optional(number),
  type: oneOf(...notificationTypes),
  groupId: optional(number),
  createdAt: time,
  updatedAt: time,
}

function readAll<Data>(readers: Fields<Data>, values: Readonly<Record<string, unknown>>) {
  const entries = Object.entries<Read<unknown>>(readers)
  return Object.fromEntries(entries.map(([name, read]) => [name, read(values[name])])) as Data
}

/** The notification that a push carries; nothing when it can't be read. */
export function readNotification(json: unknown): Notification | undefined {
  if (!isObject(json) || !isObject(json.data)) return undefined
  const { runtimeType } = json.data
  try {
    const kind = oneOf(...notificationTypes)(runtimeType)
    const data = { runtimeType: kind, ...readAll<object>(kinds[kind], json.data) } as NotificationData
    return { ...readAll(fields, json), data }
  } catch {
    return undefined
  }
}

interface UnreadCounts {
  readonly unread: UnreadNotificationCount
  /** The messages among them, by chat. */
  readonly chats: Readonly<Record<number, number>>
}

const counter: Fields<UnreadNotificationCount> = {
  groupId: number,
  total: number,
  messages: number,
  posts: number,
}

/** How much is unread in a team; nothing when it can't be read. */
export function readCounts(json: unknown): UnreadCounts | undefined {
  if (!isObject(json) || !isObject(json.unread) || !isObject(json.chats)) return undefined
  try {
    const chats = Object.entries(json.chats).map(([id, count]) => [id, number(count)])
    return { unread: readAll(counter, json.unread), chats: Object.fromEntries(chats) }
  } catch {
    return undefined
  }
}

import { Like_Type } from '../protocol/gen/halvex/app/v3/likes_pb'
import { type Membership, Membership_ReasonInactive } from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { User } from '../protocol/gen/halvex/app/v3/users_pb'
import type { Backend } from './backend'
import type { Table } from './data/table'
import { createConnections } from './integrations/connections'
import { endMembership } from './joining'
import { forgetLook } from './people'
import { membershipsOf } from './rights'
import { removeLikes } from './services/likes'
import type { Tables } from './tables'
import { noteDeletion } from './traces'
import { removeContributions } from './training/removal'

/** Whether somebody's records go with their account. The others stay, or go by a rule below. A new table says so here. */
const goesWithAccount: Readonly<Record<keyof Tables, boolean>> = {
  announcements: false,
  availabilities: true,
  calendarEntries: false,
  campaigns: false,
  chats: false,
  comments: false,
  consents: false,
  formerSquads: false,
  groups: false,
  groupWorkouts: false,
  journalResponses: true,
  likes: false,
  leftAs: false,
  lineups: false,
  memberships: true,
  messages: false,
  notes: true,
  notifications: true,
  notificationTokens: true,
  participations: false,
  reports: true,
  squads: false,
  tasks: true,
  users: false,
  workouts: false,
  workoutSpecs: false,
}

/** Deletes somebody with all that is theirs. What others wrote stays whole, and their teams keep events and boats. */
export function deleteAccount(backend: Backend, user: User): void {
  const { tables } = backend
  const { uid = 0 } = user
  keepReplies(tables.comments, 'announcementId', uid)
  removeContributions(tables, uid)
  keepReplies(tables.messages, 'chatId', uid)
  for (const message of tables.messages.by('uid', uid)) {
    removeLikes(tables, { parentId: message.id, type: Like_Type.MESSAGE })
    tables.messages.delete(message.id ?? 0)
  }
  // Memberships end after the messages are gone, for then the chats get a line that says who left.
  for (const membership of membershipsOf(tables, uid)) {
    removeEmptyChats(tables, membership)
    endMembership(backend, membership, Membership_ReasonInactive.LEFT)
  }

  const { notes, notifications } = tables
  for (const [name, table] of Object.entries(tables) as [keyof Tables, unknown][])
    if (goesWithAccount[name])
      for (const { id = 0 } of (table as OwnRecords).by('uid', uid)) (table as OwnRecords).delete(id)
  tables.leftAs.deleteWhere((one) => one.uid === uid)
  forgetLook(backend, uid)
  for (const { id = 0 } of tables.consents.by('uid', String(uid))) tables.consents.delete(id)
  notes.deleteWhere(({ coachId }) => coachId === uid)
  tables.participations.deleteWhere((participation) => participation.uid === uid)
  notifications.deleteWhere(({ senderId }) => senderId === uid)

  const connections = createConnections(backend)
  for (const connection of connections.of(uid)) connections.remove(connection)
  connections.requests.deleteWhere((request) => request.uid === uid)
  tables.users.delete(uid)
  noteDeletion(backend, user)
}

/** Removes the chats with only one other person in which nothing stands now. */
function removeEmptyChats({ chats, messages }: Tables, { uid = 0, parentId: groupId }: Membership) {
  for (const { id = 0, users } of chats.by('groupId', groupId)) {
    if (!users.includes(uid) || users.length > 2) continue
    const lines = messages.by('chatId', id)
    if (lines.some(({ infoType }) => !infoType)) continue
    for (const line of lines) messages.delete(line.id ?? 0)
    chats.delete(id)
  }
}

interface OwnRecords {
  by(field: 'uid', value: number): readonly { readonly id?: number }[]
  delete(id: number): void
}

interface Said {
  readonly id?: number
  readonly uid?: number
  readonly replyTo?: number
}

/**
 * The first reply by others takes the place of a message that is about to go, and the rest reply to that. Each chat, or
 * what stands below a post, is gone through once: somebody may have written thousands.
 */
function keepReplies<Place extends keyof Item, Item extends Said>(
  table: Table<Item, Place | 'uid'>,
  place: Place,
  uid: number,
) {
  const gone = table.by('uid', uid)
  const ids = new Set(gone.map(({ id }) => id))
  const firstReplies = new Map<number | undefined, number | undefined>()
  for (const where of new Set(gone.map((item) => item[place])))
    for (const reply of table.by(place, where)) {
      if (!ids.has(reply.replyTo) || reply.uid === uid) continue
      const { id, replyTo } = reply
      table.put(id ?? 0, { ...reply, replyTo: firstReplies.get(replyTo) })
      if (!firstReplies.has(replyTo)) firstReplies.set(replyTo, id)
    }
}

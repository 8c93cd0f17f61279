import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { type Chat, Chat_Type, ChatSchema } from '../protocol/gen/halvex/app/v3/chats_pb'
import { type Membership, MembershipRole } from '../protocol/gen/halvex/app/v3/memberships_pb'
import { type Message, MessageSchema } from '../protocol/gen/halvex/app/v3/messages_pb'
import { Notification_Type } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import { notify } from './notify'
import { membershipIn, membershipsIn, refuse } from './rights'
import type { Caller } from './service'
import type { Tables } from './tables'

const { GROUP, ROLE, USER } = Chat_Type
const { ATHLETE, CAPTAIN, COACH, BOT } = MembershipRole

/** The whole team takes part, whoever has one of the chat's roles, or those it was made for. */
const isIn =
  ({ type, users, roles }: Chat) =>
  ({ uid = 0, role = ATHLETE }: Membership): boolean => {
    if (type === USER) return users.includes(uid)
    return type === ROLE ? roles.includes(role) : true
  }

/** The ids of those who take part. */
export const membersOfChat = (tables: Tables, chat: Chat): number[] =>
  membershipsIn(tables, chat.groupId)
    .filter(isIn(chat))
    .map(({ uid = 0 }) => uid)

/** The chats of a team in which somebody takes part. */
export function chatsOf(tables: Tables, uid: number, groupId: number | undefined): Chat[] {
  const member = membershipIn(tables, uid, groupId)
  return member ? tables.chats.by('groupId', groupId).filter((chat) => isIn(chat)(member)) : []
}

export function takesPart(tables: Tables, uid: number, chatId: number): boolean {
  const chat = tables.chats.get(chatId)
  return chatsOf(tables, uid, chat?.groupId).some(({ id }) => id === chatId)
}

/** A chat that the caller takes part in; others are refused. */
export function requireChat(tables: Tables, { uid }: Caller, chatId = 0): Chat {
  const chat = tables.chats.get(chatId)
  if (!chat) throw refuse('This chat no longer exists.', Code.NotFound)
  if (!takesPart(tables, uid, chatId)) throw refuse('You are not a member of this chat.')
  return chat
}

export function startChat(tables: Tables, fields: MessageInitShape<typeof ChatSchema>): Chat {
  const id = tables.chats.nextId()
  const time = timestampFromMs(now())
  const chat = create(ChatSchema, { createdAt: time, updatedAt: time, ...fields, id })
  tables.chats.put(id, chat)
  return chat
}

/** A team has these from its beginning; those that are older than chats get them now. */
export function startTeamChats(tables: Tables, groupId: number | undefined) {
  if (tables.chats.by('groupId', groupId).some(({ type }) => type === GROUP)) return
  const { createdAt = timestampFromMs(now()) } = tables.groups.get(groupId ?? 0) ?? {}
  const age = { groupId, createdAt, updatedAt: createdAt }
  startChat(tables, { ...age, type: GROUP })
  startChat(tables, { ...age, type: ROLE, name: 'Coaches', roles: [COACH, BOT] })
  startChat(tables, { ...age, type: ROLE, name: 'Coaches & Captains', roles: [COACH, CAPTAIN, BOT] })
}

export function addMessage(tables: Tables, fields: MessageInitShape<typeof MessageSchema>): Message {
  const id = tables.messages.nextId()
  const createdAt = timestampFromMs(now())
  const message = create(MessageSchema, { ...fields, id, createdAt, updatedAt: createdAt })
  tables.messages.put(id, message)
  return message
}

/** Says in a chat what became of it. The text follows the name of whoever did it. */
export function writeLine(
  backend: Backend,
  chat: Chat,
  line: Pick<MessageInitShape<typeof MessageSchema>, 'uid' | 'infoType' | 'text' | 'change'>,
): Message {
  const message = addMessage(backend.tables, { ...line, chatId: chat.id })
  showMessage(backend, chat, message)
  return message
}

/** Lets open apps load a message that is new or has changed. It doesn't count as unread, and no phone rings. */
export function showMessage(
  backend: Backend,
  chat: Chat,
  { id: messageId, infoType }: Message,
  uids: Iterable<number> = membersOfChat(backend.tables, chat),
) {
  notify(backend, uids, {
    type: Notification_Type.MESSAGE,
    groupId: chat.groupId,
    parentId: messageId,
    read: true,
    data: { case: 'message', value: { messageId, chatId: chat.id, infoType } },
  })
}

/** Lets open apps load a message again of which the likes have changed. */
export function showLikes(backend: Backend, messageId: number) {
  const { tables } = backend
  const message = tables.messages.get(messageId)
  const chat = tables.chats.get(message?.chatId ?? 0)
  if (!message || !chat) return
  // Apps that are closed now ask later what has changed.
  const changed = { ...message, updatedAt: timestampFromMs(now()) }
  tables.messages.put(messageId, changed)
  showMessage(backend, chat, changed)
}

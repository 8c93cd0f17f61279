import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { type Chat, Chat_Type, ChatSchema, Chats } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  Message_InfoType as InfoType,
  type Message,
  MessageSchema,
} from '../../protocol/gen/halvex/app/v3/messages_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { pageOf } from '../pages'
import { personName } from '../people'
import { activeMemberships, membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { masked } from '../updates'

const { GROUP, ROLE, USER } = Chat_Type
const { ATHLETE, CAPTAIN, COACH, BOT } = MembershipRole

/** Nobody can be removed from a smaller chat, nor leave it. */
const smallestToLeave = 4

/** The ids of those who take part: the whole team, whoever has one of the chat's roles, or those it was made for. */
export function membersOfChat(tables: Tables, { type, groupId, users, roles }: Chat): number[] {
  return activeMemberships(tables, Membership_Type.GROUP)
    .filter(({ parentId }) => parentId === groupId)
    .filter(({ uid = 0, role = ATHLETE }) => {
      if (type === USER) return users.includes(uid)
      return type === ROLE ? roles.includes(role) : true
    })
    .map(({ uid }) => uid ?? 0)
}

/** A chat that the caller takes part in; others are refused. */
export function requireChat(tables: Tables, caller: Caller, chatId: number | undefined): Chat {
  const chat = tables.chats.get(chatId ?? 0)
  if (!chat) throw refuse('This chat no longer exists.', Code.NotFound)
  if (!membersOfChat(tables, chat).includes(caller.uid)) throw refuse('You are not a member of this chat.')
  return chat
}

/** Coaches make chats for some of the team; the chats of the whole team and of its coaches are there by themselves. */
export const chats = service(Chats, (backend) => {
  const { tables } = backend

  /** The chat as one person sees it: with the number of messages that are new to them. */
  function seen(chat: Chat, { uid }: Caller): Chat {
    const unread = tables.notifications
      .all()
      .filter(({ uid: owner, read }) => owner === uid && !read)
      .filter(({ data }) => data.case === 'message' && data.value.chatId === chat.id)
    return { ...chat, unreadNotificationsCount: unread.length }
  }

  function requireTeammates(groupId: number | undefined, uids: readonly number[]) {
    if (!uids.every((uid) => membershipIn(tables, uid, groupId)))
      throw refuse('They are not all members of this team.', Code.FailedPrecondition)
  }

  function save(chat: Chat, caller: Caller): Chat {
    const saved = { ...chat, lastModifiedByUid: caller.uid, updatedAt: timestampFromMs(now()) }
    tables.chats.put(saved.id ?? 0, saved)
    return saved
  }

  function add(chat: Chat, uids: readonly number[], caller: Caller): Chat {
    requireTeammates(chat.groupId, uids)
    const added = [...new Set(uids)].filter((uid) => !chat.users.includes(uid))
    if (added.length === 0) return chat
    const saved = save({ ...chat, users: [...chat.users, ...added] }, caller)
    tellOfPeople(backend, saved, caller, 'usersAdded', added)
    return saved
  }

  return {
    listChats(request, caller) {
      const { groupId } = request
      requireRole(tables, caller, groupId)
      startTeamChats(tables, groupId)
      const own = tables.chats
        .all()
        .filter((chat) => chat.groupId === groupId && membersOfChat(tables, chat).includes(caller.uid))
      const { items, nextPageToken } = pageOf(own, request, 50)
      return {
        chats: items.map((chat) => seen(chat, caller)),
        messages: lastMessagesOf(tables, items),
        nextPageToken,
      }
    },

    createChat({ type = GROUP, groupId, name, image, description, users, roles }, caller) {
      requireRole(tables, caller, groupId, COACH)
      if (type === GROUP) throw refuse('This team has its chat already.', Code.AlreadyExists)
      const isOpen = type === ROLE
      const chat = startChat(tables, {
        type,
        groupId,
        name: name?.trim() || undefined,
        description: description?.trim() || undefined,
        image,
        users: isOpen ? [] : [caller.uid],
        roles: isOpen ? roles : [],
        userId: caller.uid,
        lastModifiedByUid: caller.uid,
      })
      return seen(isOpen ? chat : add(chat, users, caller), caller)
    },

    updateChat(request, caller) {
      const stored = requireChat(tables, caller, request.id)
      const chat = save(masked(ChatSchema, stored, request, ['name', 'description', 'image']), caller)
      const isChanged = (field: 'name' | 'description' | 'image') => chat[field] !== stored[field]
      if (isChanged('name')) {
        const text = chat.name ? `named the chat “${chat.name}”` : 'took the chat’s name away'
        writeLine(tables, chat, { uid: caller.uid, infoType: InfoType.NAME_CHANGE, text })
      }
      if (isChanged('description')) {
        const text = 'changed the chat’s description'
        writeLine(tables, chat, { uid: caller.uid, infoType: InfoType.DESCRIPTION_CHANGE, text })
      }
      if (isChanged('image')) {
        const text = 'changed the chat’s picture'
        writeLine(tables, chat, { uid: caller.uid, infoType: InfoType.IMAGE_CHANGE, text })
      }
      return { chat: seen(chat, caller) }
    },

    addUserToChat({ chatId, uids }, caller) {
      const chat = requireChat(tables, caller, chatId)
      if (chat.type !== USER) throw refuse('People join this chat by themselves.', Code.FailedPrecondition)
      return { chat: seen(add(chat, uids, caller), caller) }
    },

    removeUserFromChat({ chatId, uids }, caller) {
      const chat = requireChat(tables, caller, chatId)
      const isCoach = (uid: number) => membershipIn(tables, uid, chat.groupId)?.role === COACH
      const isAllowed = uids.every((uid) => !isCoach(uid) && (uid === caller.uid || isCoach(caller.uid)))
      if (!isAllowed) throw refuse('Coaches stay, and only they can remove others.')
      if (chat.type !== USER || chat.users.length < smallestToLeave)
        throw refuse('Nobody can leave this chat.', Code.FailedPrecondition)
      const removed = chat.users.filter((uid) => uids.includes(uid))
      if (removed.length === 0) return { chat: seen(chat, caller) }
      const saved = save({ ...chat, users: chat.users.filter((uid) => !removed.includes(uid)) }, caller)
      tellOfPeople(backend, saved, caller, 'usersRemoved', removed)
      return { chat: seen(saved, caller) }
    },
  }
})

function startChat(tables: Tables, fields: MessageInitShape<typeof ChatSchema>): Chat {
  const id = tables.chats.nextId()
  const time = timestampFromMs(now())
  const chat = create(ChatSchema, { createdAt: time, updatedAt: time, ...fields, id })
  tables.chats.put(id, chat)
  return chat
}

/** A team has these from its beginning; those that are older than chats get them now. */
export function startTeamChats(tables: Tables, groupId: number | undefined) {
  if (tables.chats.all().some((chat) => chat.groupId === groupId && chat.type === GROUP)) return
  const { createdAt = timestampFromMs(now()) } = tables.groups.get(groupId ?? 0) ?? {}
  const age = { groupId, createdAt, updatedAt: createdAt }
  startChat(tables, { ...age, type: GROUP })
  startChat(tables, { ...age, type: ROLE, name: 'Coaches', roles: [COACH, BOT] })
  startChat(tables, { ...age, type: ROLE, name: 'Coaches & Captains', roles: [COACH, CAPTAIN, BOT] })
}

/** What was last said in each chat: no replies, no removed messages, no lines of the chat itself. */
function lastMessagesOf(tables: Tables, chats: readonly Chat[]): Message[] {
  const last = new Map<number | undefined, Message>()
  const timeOf = ({ createdAt }: Message) => (createdAt ? timestampMs(createdAt) : 0)
  for (const message of tables.messages.all()) {
    if (message.replyTo || message.isRemoved || message.infoType) continue
    const other = last.get(message.chatId)
    if (!other || timeOf(message) >= timeOf(other)) last.set(message.chatId, message)
  }
  return chats.flatMap(({ id }) => last.get(id) ?? [])
}

/** A line in the chat that says what became of it. Its text follows the name of whoever did it. */
export function writeLine(
  tables: Tables,
  chat: Chat,
  fields: MessageInitShape<typeof MessageSchema>,
): number {
  const id = tables.messages.nextId()
  const createdAt = timestampFromMs(now())
  const line = create(MessageSchema, { ...fields, id, chatId: chat.id, createdAt, updatedAt: createdAt })
  tables.messages.put(id, line)
  return id
}

function tellOfPeople(
  backend: Backend,
  chat: Chat,
  { uid }: Caller,
  change: 'usersAdded' | 'usersRemoved',
  uids: number[],
) {
  const { tables } = backend
  const isAdding = change === 'usersAdded'
  const infoType = isAdding ? InfoType.USER_ADDED : InfoType.USER_REMOVED
  const names = new Intl.ListFormat('en').format(uids.map((id) => personName(tables, id)))
  const hasLeft = uids.includes(uid)
  const text = hasLeft ? 'left the chat' : `${isAdding ? 'added' : 'removed'} ${names}`
  const messageId = writeLine(tables, chat, {
    uid,
    infoType,
    text,
    change: { case: change, value: { uids } },
  })
  notify(backend, uids, {
    type: Notification_Type.MESSAGE,
    groupId: chat.groupId,
    senderId: uid,
    parentId: messageId,
    title: chat.name ?? 'Chats',
    body: `${personName(tables, uid)} ${isAdding ? 'added you to' : 'removed you from'} the chat`,
    data: { case: 'message', value: { messageId, chatId: chat.id, infoType, addedOrRemovedUsers: uids } },
  })
}

import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { type Chat, Chat_Type, ChatSchema, Chats } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Message_InfoType as InfoType, type Message } from '../../protocol/gen/halvex/app/v3/messages_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import {
  addMessage,
  chatsOf,
  membersOfChat,
  requireChat,
  showMessage,
  startChat,
  startTeamChats,
  writeLine,
} from '../chats'
import { notify } from '../notify'
import { pageOf } from '../pages'
import { personName } from '../people'
import { membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { chatFor, countUnread, markRead } from '../unread'
import { masked } from '../updates'

const { GROUP, ROLE, USER } = Chat_Type
const { COACH } = MembershipRole

/** The smallest chat that somebody can leave, or be removed from. */
const smallestToLeave = 4

/** Coaches make chats for some of the team; the chats of the whole team and of its coaches are there by themselves. */
export const chats = service(Chats, (backend) => {
  const { tables } = backend

  /** The chat as one person sees it: with the number of messages that are new to them. */
  const seen = (chat: Chat, { uid }: Caller): Chat => ({
    ...chat,
    unreadNotificationsCount: countUnread(backend, chatFor(tables, uid, chat)),
  })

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
    // Earlier messages aren't new to those who join.
    for (const uid of added) markRead(backend, chatFor(tables, uid, chat))
    const saved = save({ ...chat, users: [...chat.users, ...added] }, caller)
    tellOfPeople(backend, saved, caller, 'usersAdded', added)
    return saved
  }

  return {
    listChats(request, caller) {
      const { groupId } = request
      requireRole(tables, caller, groupId)
      startTeamChats(tables, groupId)
      const { items, nextPageToken } = pageOf(chatsOf(tables, caller.uid, groupId), request, 50)
      return {
        chats: items.map((chat) => seen(chat, caller)),
        messages: items.flatMap((chat) => lastMessageOf(tables, chat) ?? []),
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
        writeLine(backend, chat, { uid: caller.uid, infoType: InfoType.NAME_CHANGE, text })
      }
      if (isChanged('description')) {
        const text = 'changed the chat’s description'
        writeLine(backend, chat, { uid: caller.uid, infoType: InfoType.DESCRIPTION_CHANGE, text })
      }
      if (isChanged('image')) {
        const text = 'changed the chat’s picture'
        writeLine(backend, chat, { uid: caller.uid, infoType: InfoType.IMAGE_CHANGE, text })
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
      const coaches = (uid: number) => membershipIn(tables, uid, chat.groupId)?.role === COACH
      const isAllowed = uids.every((uid) => !coaches(uid) && (uid === caller.uid || coaches(caller.uid)))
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

/** The last message of a chat: no reply, no removed one, no line of the chat itself. */
function lastMessageOf({ messages }: Tables, { id }: Chat): Message | undefined {
  for (const message of messages.latest('chatId', id))
    if (!message.replyTo && !message.isRemoved && !message.infoType) return message
  return undefined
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
  const text = uids.includes(uid) ? 'left the chat' : `${isAdding ? 'added' : 'removed'} ${names}`
  const line = addMessage(tables, {
    chatId: chat.id,
    uid,
    infoType,
    text,
    change: { case: change, value: { uids } },
  })
  const others = membersOfChat(tables, chat).filter((other) => !uids.includes(other))
  // Whoever leaves may have the chat open on another device.
  showMessage(backend, chat, line, [...others, uid])
  notify(backend, uids, {
    type: Notification_Type.MESSAGE,
    groupId: chat.groupId,
    senderId: uid,
    parentId: line.id,
    title: chat.name ?? 'Chats',
    body: `${personName(tables, uid)} ${isAdding ? 'added you to' : 'removed you from'} the chat`,
    // People who were removed can't read the chat any more.
    read: !isAdding,
    data: {
      case: 'message',
      value: { messageId: line.id, chatId: chat.id, infoType, addedOrRemovedUsers: uids },
    },
  })
}

import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { type Chat, Chat_Type } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { type Message, MessageSchema, Messages } from '../../protocol/gen/halvex/app/v3/messages_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import { addMessage, membersOfChat, requireChat, showMessage, takesPart } from '../chats'
import type { Place } from '../data/entries'
import { timeOf } from '../dates'
import { notify } from '../notify'
import { newestOf, pageOf } from '../pages'
import { personName } from '../people'
import { refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { masked, mentionsAfter, replaced } from '../updates'
import { removeLikes, withLikes } from './likes'

/** Members of a chat read and write in it. What they wrote is theirs to change, and their captains' to delete. */
export const messages = service(Messages, (backend) => {
  const { tables } = backend

  function find(caller: Caller, id: number | undefined) {
    const message = tables.messages.get(id ?? 0)
    if (!message) throw refuse('This message no longer exists.', Code.NotFound)
    return { message, chat: requireChat(tables, caller, message.chatId) }
  }

  const seen = (caller: Caller, list: readonly Message[]) =>
    withLikes(tables, caller.uid, Like_Type.MESSAGE, list)
  const seenOne = (caller: Caller, message: Message) => seen(caller, [message])[0] ?? message

  function save(message: Message, chat: Chat, caller: Caller) {
    message.updatedAt = timestampFromMs(now())
    tables.messages.put(message.id ?? 0, message)
    showMessage(backend, chat, message)
    return seenOne(caller, message)
  }

  return {
    /** The latest first, each with all replies to it. The first page has all that are as new, so that nobody misses one. */
    listMessages({ chatId, ...page }, caller) {
      requireChat(tables, caller, chatId)
      // Replies are newer than their message, so all of them have gone by when that is reached.
      const replies: Message[] = []
      function* threads(after: Place | undefined) {
        for (const message of tables.messages.latest('chatId', chatId)) {
          if (message.replyTo) replies.push(message)
          else if (!after || (message.id ?? 0) < Number(after.key)) yield message
        }
      }
      const { items, nextPageToken } = newestOf(threads, () => 0, page)
      const shown = new Set(items.map(({ id }) => id))
      const shownReplies = replies.filter(({ replyTo }) => !page.pageToken || shown.has(replyTo)).reverse()
      return { messages: seen(caller, items), replies: seen(caller, shownReplies), nextPageToken }
    },

    listMessageChanges({ chatId, since, oldestId = 0, ...page }, caller) {
      requireChat(tables, caller, chatId)
      const changed: Message[] = []
      for (const message of tables.messages.latest('chatId', chatId)) {
        if ((message.id ?? 0) < oldestId) break
        if (timeOf(message.updatedAt) >= timeOf(since)) changed.push(message)
      }
      const { items, nextPageToken } = pageOf(changed, page, 200)
      return { messages: seen(caller, items), nextPageToken }
    },

    getMessage: ({ id }, caller) => seenOne(caller, find(caller, id).message),

    createMessage({ chatId, text, media, mentions, replyTo, idempotencyKey }, caller) {
      const chat = requireChat(tables, caller, chatId)
      if (chat.type === Chat_Type.USER && membersOfChat(tables, chat).length === 1)
        throw refuse('Everybody else has left this chat.', Code.FailedPrecondition)
      const repliedTo = replyTo === undefined ? undefined : tables.messages.get(replyTo)
      if (replyTo !== undefined && (repliedTo?.chatId !== chatId || repliedTo?.replyTo))
        throw refuse('The message that this answers no longer exists.', Code.NotFound)
      requireContent(text, media)
      const written = { chatId, uid: caller.uid, text, media, mentions, replyTo, idempotencyKey }
      const message = addMessage(tables, written)
      // Its author may have the chat open on another device.
      showMessage(backend, chat, message, [caller.uid])
      notify(backend, membersOfChat(tables, chat), newsOf(tables, chat, message))
      return seenOne(caller, message)
    },

    updateMessage(request, caller) {
      const { message: stored, chat } = find(caller, request.id)
      if (stored.isRemoved || stored.infoType)
        throw refuse('This message can’t be changed.', Code.FailedPrecondition)
      if (stored.uid !== caller.uid) throw refuse('Only its author can change a message.')
      const change = {
        text: request.text,
        media: replaced(stored.media, request.removeMedia, request.addMedia),
        mentions: mentionsAfter(stored.mentions, request),
        updateMask: request.updateMask,
      }
      const message = masked(MessageSchema, stored, change, ['text', 'media', 'mentions'])
      requireContent(message.text, message.media)
      // Whoever is mentioned only now has heard of it already, but not that it is for them.
      const called = message.mentions.filter(
        (uid) => !stored.mentions.includes(uid) && takesPart(tables, uid, message.chatId ?? 0),
      )
      notify(backend, called, { ...newsOf(tables, chat, message), read: true })
      return save(message, chat, caller)
    },

    removeMessage({ id }, caller) {
      const { message, chat } = find(caller, id)
      if (message.isRemoved) return { message: seenOne(caller, message) }
      // The chat's own lines name people, and a name can hurt.
      if (message.uid !== caller.uid || message.infoType)
        requireRole(tables, caller, chat.groupId, MembershipRole.CAPTAIN)
      removeLikes(tables, { parentId: message.id, type: Like_Type.MESSAGE })
      const text = 'This message was deleted'
      const removed = { ...message, isRemoved: true, text, media: [], mentions: [] }
      return { message: save(removed, chat, caller) }
    },
  }
})

function requireContent(text: string | undefined, media: readonly string[]) {
  if (!text?.trim() && media.length === 0)
    throw refuse('A message needs a text or an attachment.', Code.InvalidArgument)
}

/** What people are told of a message. */
function newsOf(tables: Tables, chat: Chat, { id, uid, text, media, mentions }: Message) {
  const attached = media.length === 1 ? 'Sent an attachment' : `Sent ${media.length} attachments`
  return {
    type: Notification_Type.MESSAGE,
    groupId: chat.groupId,
    senderId: uid,
    parentId: id,
    subtitle: chat.name ?? '',
    body: plainText(tables, chat, text, mentions) || attached,
    data: { case: 'message', value: { messageId: id, chatId: chat.id, mentions } },
  } as const
}

/** The text with the names of who is mentioned, if they are in the chat. */
function plainText(tables: Tables, chat: Chat, text = '', mentions: readonly number[]): string {
  const members = membersOfChat(tables, chat)
  const nameOf = (uid = 0) => (members.includes(uid) ? `@${personName(tables, uid)}` : '')
  return text.replace(/\\\{(\d+)\}/g, (_, index) => nameOf(mentions[Number(index)])).trim()
}

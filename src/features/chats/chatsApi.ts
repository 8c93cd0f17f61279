import { Chat_Type, type Chat as ChatMessage, Chats } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { allPages } from '../../gateway/pages'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { wireRole } from '../memberships/membershipsApi'
import { type Chat, type ChatInfo, type ChatType, changesOf, type NewChat } from './chat'
import { messageFrom } from './messagesApi'

const wireType = wireEnum<ChatType>({ group: Chat_Type.GROUP, role: Chat_Type.ROLE, user: Chat_Type.USER })

export function createChatsApi(gateway: Gateway) {
  const chats = gateway.client(Chats)
  return {
    /** All chats of a team, and what was last said in them. */
    async listChats(groupId: number) {
      const pages = await allPages((pageToken) => chats.listChats({ groupId, pageToken }))
      return {
        chats: pages.flatMap((page) => gateway.records(page.chats, chatFrom)),
        lastMessages: pages.flatMap((page) => gateway.records(page.messages, messageFrom)),
      }
    },

    createChat: async ({ groupId, users, name, description, image }: NewChat, submissionId?: string) =>
      chatFrom(
        await chats.createChat(
          { type: wireType.to('user'), groupId, users: [...users], name, description, image },
          sentAs(submissionId),
        ),
      ),

    /** Sends only what differs from the stored chat. */
    async updateChat(stored: Chat, info: ChatInfo) {
      const changes = changesOf(stored, info)
      const { chat } = await chats.updateChat({
        id: stored.id,
        ...changes,
        updateMask: { paths: Object.keys(changes) },
      })
      return chatFrom(chat)
    },

    addUsersToChat: async (chatId: number, uids: readonly number[]) =>
      chatFrom((await chats.addUserToChat({ chatId, uids: [...uids] })).chat),

    removeUserFromChat: async (chatId: number, uid: number) =>
      chatFrom((await chats.removeUserFromChat({ chatId, uids: [uid] })).chat),
  }
}

function chatFrom(message: ChatMessage | undefined): Complete<Chat> {
  if (!message) throw new Error('The chat didn’t come back')
  return {
    id: message.id ?? 0,
    type: wireType.need(message.type ?? Chat_Type.GROUP, 'kind of chat'),
    groupId: message.groupId ?? 0,
    userId: message.userId,
    lastModifiedByUid: message.lastModifiedByUid,
    users: message.users,
    roles: message.roles.map((role) => wireRole.need(role, 'role')),
    name: message.name,
    description: message.description,
    image: message.image,
    createdAt: timeFrom(message.createdAt) ?? 0,
    updatedAt: timeFrom(message.updatedAt) ?? 0,
    unreadNotificationsCount: message.unreadNotificationsCount ?? 0,
  }
}

import {
  Message_InfoType,
  type Message as MessageMessage,
  Messages,
} from '../../../protocol/gen/halvex/app/v3/messages_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { allPages } from '../../gateway/pages'
import { timeFrom, timestampOf, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { mentionsChange } from '../../lib/listChange'
import type { Message, MessageInfo, MessageInfoData, MessageInfoType, MessagesPage } from './message'

/** Notifications of messages name the change too. */
export const messageInfoTypes = wireEnum<MessageInfoType>({
  imageChange: Message_InfoType.IMAGE_CHANGE,
  nameChange: Message_InfoType.NAME_CHANGE,
  descriptionChange: Message_InfoType.DESCRIPTION_CHANGE,
  userAdded: Message_InfoType.USER_ADDED,
  userRemoved: Message_InfoType.USER_REMOVED,
  userJoinedTeam: Message_InfoType.USER_JOINED_TEAM,
  userLeftTeam: Message_InfoType.USER_LEFT_TEAM,
})

/** A draft whose files are uploaded: `media` holds their addresses. */
type SendableMessage = Pick<MessageInfo, 'text' | 'replyTo' | 'mentions' | 'media'>

const isSame = (some: readonly unknown[], others: readonly unknown[]) =>
  some.length === others.length && some.every((one, index) => one === others[index])

export function createMessagesApi(gateway: Gateway) {
  const messages = gateway.client(Messages)

  return {
    /** The newest messages of a chat, or those before a page that is there. */
    async listMessages(chatId: number, pageToken?: string): Promise<MessagesPage> {
      const page = await messages.listMessages({ chatId, ...(pageToken && { pageToken }) })
      return {
        messages: gateway.records([...page.messages, ...page.replies], messageFrom),
        nextPageToken: page.nextPageToken ?? '',
      }
    },

    /** All that is new since a moment, and what was changed, from the oldest loaded message on. */
    async listChanges(chatId: number, since: number, oldestId?: number): Promise<readonly Message[]> {
      const pages = await allPages((pageToken) =>
        messages.listMessageChanges({ chatId, since: timestampOf(since), oldestId, pageToken }),
      )
      return pages.flatMap((page) => gateway.records(page.messages, messageFrom))
    },

    getMessage: async (id: number) => messageFrom(await messages.getMessage({ id })),

    createMessage: async (chatId: number, idempotencyKey: string, info: SendableMessage) =>
      messageFrom(
        await messages.createMessage({
          ...info,
          media: [...info.media],
          mentions: [...info.mentions],
          chatId,
          idempotencyKey,
        }),
      ),

    /** Sends only what differs from the stored message, but attachments always as a whole. */
    async updateMessage(
      stored: Message,
      groupId: number,
      { text = '', media, mentions }: SendableMessage,
      submissionId?: string,
    ) {
      const isOtherText = text !== stored.text
      const changes = {
        ...(isOtherText && { text }),
        ...((media.length > 0 || stored.media.length > 0) && { media }),
        // The text names people by their place among these, which another device may have changed.
        ...((!isSame(mentions, stored.mentions) || (isOtherText && mentions.length > 0)) && { mentions }),
      }
      return messageFrom(
        await messages.updateMessage(
          {
            id: stored.id,
            groupId,
            text: changes.text,
            ...(changes.media && { addMedia: [...media], removeMedia: [...stored.media] }),
            ...(changes.mentions && mentionsChange(stored.mentions, mentions)),
            updateMask: { paths: Object.keys(changes) },
          },
          sentAs(submissionId),
        ),
      )
    },

    /** Gives the message as it shows from now on. */
    async removeMessage(id: number) {
      const { message } = await messages.removeMessage({ id })
      if (!message) throw new Error('The message could not be deleted')
      return messageFrom(message)
    },
  }
}

/** Chats come with their last message. */
export function messageFrom(message: MessageMessage): Complete<Message> {
  const infoType = message.infoType ? messageInfoTypes.need(message.infoType, 'kind of message') : undefined
  return {
    id: message.id ?? 0,
    chatId: message.chatId ?? 0,
    text: message.text ?? '',
    media: message.media,
    uid: message.uid ?? 0,
    replyTo: message.replyTo,
    likeCount: message.likeCount ?? 0,
    liked: message.liked ?? false,
    mentions: message.mentions,
    infoType,
    infoData: infoType && infoDataFrom(message.change),
    createdAt: timeFrom(message.createdAt) ?? 0,
    updatedAt: timeFrom(message.updatedAt) ?? 0,
    isRemoved: message.isRemoved ?? false,
    idempotencyKey: message.idempotencyKey,
  }
}

const infoDataFrom = ({ case: change, value }: MessageMessage['change']): MessageInfoData | undefined =>
  change && { change, uids: value.uids }

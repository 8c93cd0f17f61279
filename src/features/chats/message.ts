import { unsent } from '../comments/threads'
import type { LikeType } from '../likes/like'

/** The changes of a chat of which it tells in a line of its own. */
export type MessageInfoType =
  | 'imageChange'
  | 'nameChange'
  | 'descriptionChange'
  | 'userAdded'
  | 'userRemoved'
  | 'userJoinedTeam'
  | 'userLeftTeam'

/** Whom such a line is about. */
export interface MessageInfoData {
  readonly change: 'usersAdded' | 'usersRemoved'
  readonly uids: readonly number[]
}

/** One message of a chat, or a line on a change of the chat. */
export interface Message {
  /** `unsent` until the gateway has stored it. */
  readonly id: number
  readonly chatId: number
  /** With mention tokens. */
  readonly text: string
  /** The addresses of what is attached; of a message that isn't sent yet, the ids of its files. */
  readonly media: readonly string[]
  readonly uid: number
  /** For a reply, the message that it stands under. Replies are one level deep. */
  readonly replyTo?: number
  readonly likeCount: number
  readonly liked: boolean
  readonly mentions: readonly number[]
  readonly infoType?: MessageInfoType
  readonly infoData?: MessageInfoData
  readonly createdAt: number
  readonly updatedAt: number
  /** Removed messages keep their place. */
  readonly isRemoved: boolean
  /** Stays the same from the first try to send it until it is stored. */
  readonly idempotencyKey?: string
}

export const messageLikeType: LikeType = 'message'

/** The authors of messages, and the people whom they mention. */
export const peopleIn = (messages: readonly Message[]): readonly number[] => [
  ...new Set(messages.flatMap(({ uid, mentions }) => [uid, ...mentions])),
]

export interface MessagesPage {
  /** Without gaps, and with all the replies to them. */
  readonly messages: readonly Message[]
  /** Empty when there are no older ones. */
  readonly nextPageToken: string
}

/** The message that is being written, or changed. */
export interface MessageInfo {
  /** Only for a change: the message as it was when that began. */
  readonly before?: Message
  /** With mention tokens. */
  readonly text?: string
  /** The message under which a reply belongs, also when it is one to another reply there. */
  readonly replyTo?: number
  /** Whom the reply is for. */
  readonly replyToUid?: number
  /** The ids of the attached files. */
  readonly media: readonly string[]
  readonly mentions: readonly number[]
  readonly chatId?: number
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    message: MessageInfo
  }
}

export const emptyMessageInfo: MessageInfo = { media: [], mentions: [] }

export const isBegun = ({ before, text, media }: MessageInfo): boolean =>
  before !== undefined || Boolean(text?.trim()) || media.length > 0

/** A message as it shows until the gateway has stored it. */
export function toMessage(
  { text = '', media, mentions, replyTo, chatId }: MessageInfo,
  sending: Pick<Message, 'uid' | 'createdAt' | 'idempotencyKey'>,
): Message {
  if (chatId === undefined) throw new Error('This message has no chat')
  return {
    ...sending,
    id: unsent,
    chatId,
    text,
    media,
    mentions,
    replyTo,
    likeCount: 0,
    liked: false,
    updatedAt: sending.createdAt,
    isRemoved: false,
  }
}

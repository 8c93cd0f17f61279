import type { LikeType } from '../likes/like'
import type { StoredText } from './mentions'
import { unsent } from './threads'

/** A comment on a post, or a reply to one. Replies are one level deep. */
export interface Comment {
  /** `unsent` until the gateway has stored it. */
  readonly id: number
  readonly uid: number
  /** The post. */
  readonly announcementId: number
  /** For a reply, the comment that it stands under. */
  readonly replyTo?: number
  /** With mention tokens. */
  readonly text?: string
  /** The address of its picture or GIF; of a picture that isn't sent yet, its file's id. */
  readonly image?: string
  /** The points that it earned its author in the team's campaign. */
  readonly points?: number
  readonly mentions: readonly number[]
  readonly likeCount: number
  readonly liked: boolean
  readonly createdAt: number
  readonly updatedAt: number
  /** Stays the same from the first try to send it until it is stored. */
  readonly idempotencyKey?: string
}

export const commentLikeType: LikeType = 'comment'

/** A comment that is written: a text, a picture or a GIF, each alone. Of a stored one only the text is changed. */
export interface CommentInfo {
  /** The stored comment as its change began. */
  readonly before?: Comment
  readonly announcementId: number
  readonly text?: string
  readonly mentions: readonly number[]
  /** A picture on its way to the storage, by its file's id. */
  readonly image?: string
  /** The address of a GIF. */
  readonly gif?: string
  /** The comment under which a reply belongs, also when it is meant for another reply there. */
  readonly replyTo?: number
}

/** What stands in the field below a post. */
export interface CommentDraft extends StoredText {
  readonly target?: CommentTarget | undefined
}

/** The comment that the field replies to, or changes. */
export interface CommentTarget {
  readonly comment: Comment
  /** Only for a change: what was begun before it, and comes back after it. */
  readonly begun?: CommentDraft
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    comment: CommentInfo
  }
}

/** A comment as it shows until the gateway has stored it. */
export const toComment = (
  { announcementId, replyTo, text, mentions, image, gif }: CommentInfo,
  sending: Pick<Comment, 'uid' | 'createdAt' | 'idempotencyKey'>,
): Comment => ({
  ...sending,
  id: unsent,
  announcementId,
  replyTo,
  text,
  image: image ?? gif,
  mentions,
  likeCount: 0,
  liked: false,
  updatedAt: sending.createdAt,
})

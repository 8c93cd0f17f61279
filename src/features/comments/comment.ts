import { now } from '../../lib/now'
import type { LikeType } from '../likes/like'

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
  /** The address of its picture or GIF. */
  readonly image?: string
  /** What it earned its author in the team's campaign. */
  readonly points?: number
  readonly mentions: readonly number[]
  readonly likeCount: number
  readonly liked: boolean
  readonly createdAt: number
  readonly updatedAt: number
}

export const commentLikeType: LikeType = 'comment'

export const unsent = -1

export const isGif = (image: string): boolean => /giphy|tenor/.test(image)

/** What is being written, or changed: a text, a picture or a GIF, each alone. */
export interface CommentInfo {
  /** The comment that is changed; nothing for a new one. */
  readonly id?: number
  readonly announcementId: number
  readonly text?: string
  readonly mentions: readonly number[]
  /** A picture on its way to the storage, by its file's id. */
  readonly image?: string
  /** The address of a GIF. */
  readonly gif?: string
  /** The comment under which a reply belongs, also when it answers another reply there. */
  readonly replyTo?: number
}

declare module '../files/queue' {
  interface OperationInfos {
    comment: CommentInfo
  }
}

/** A comment as it shows until the gateway has stored it. */
export function toComment(info: CommentInfo, uid: number, image = info.gif, createdAt = now()): Comment {
  const { announcementId, replyTo, text, mentions } = info
  return {
    id: unsent,
    uid,
    announcementId,
    replyTo,
    text,
    image,
    mentions,
    likeCount: 0,
    liked: false,
    createdAt,
    updatedAt: createdAt,
  }
}

/** Under which comment an answer to this one belongs. */
export const threadOf = ({ id, replyTo }: Comment): number => replyTo ?? id

/** Oldest first, each followed by its replies. */
export function inThreads(comments: readonly Comment[]): Comment[] {
  const byAge = comments.toSorted((one, other) => one.createdAt - other.createdAt)
  const answersTo = (id: number | undefined) => byAge.filter(({ replyTo }) => replyTo === id)
  return answersTo(undefined).flatMap((comment) =>
    comment.id === unsent ? comment : [comment, ...answersTo(comment.id)],
  )
}

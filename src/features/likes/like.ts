/** What a like can be on. */
export type LikeType = 'announcement' | 'comment' | 'message'

/** Somebody's like of a post, a comment or a message. */
export interface Like {
  readonly id: number
  /** Who likes it. */
  readonly uid: number
  readonly parentId: number
  readonly type: LikeType
  /** What it earned in the team's campaign. */
  readonly points?: number
  readonly createdAt: number
  readonly updatedAt: number
}

/** What can be liked: a post, a comment or a message. */
export interface Likeable {
  readonly id: number
  /** Its author. */
  readonly uid: number
  /** Whether the signed-in user likes it. */
  readonly liked: boolean
  readonly likeCount: number
}

/** Ids are only unique among items of one kind. */
export const likedItem = (type: LikeType, id: number): string => `${type}-${id}`

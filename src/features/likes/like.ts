export type LikeType = 'announcement' | 'comment' | 'message'

/** Somebody's like of a post, a comment or a message. */
export interface Like {
  readonly id: number
  /** Who likes it. */
  readonly uid: number
  readonly parentId: number
  readonly type: LikeType
  /** The points that it earned in the team's campaign. */
  readonly points?: number
  readonly createdAt: number
  readonly updatedAt: number
}

/** A post, a comment or a message, which can be liked. */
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

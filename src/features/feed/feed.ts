import type { Announcement } from '../announcements/announcement'
import type { Comment } from '../comments/comment'
import type { GroupWorkout, Workout } from '../workouts/workout'
import type { PaginatedItems } from '../workouts/workoutLists'

/** A post with what a feed shows of it. */
export interface FeedEntry {
  readonly announcement: Announcement
  readonly workout?: Workout
  readonly groupWorkout?: GroupWorkout
  /** The newest one. */
  readonly comment?: Comment
}

export interface FeedPage {
  readonly entries: readonly FeedEntry[]
  /** Empty after the last page. */
  readonly nextPageToken: string
}

/** Whose posts a feed lists: a team's, or without one a person's. */
export interface FeedOwner {
  readonly groupId?: number
  readonly uid?: number
}

/** Names a feed. */
export const feedKey = ({ groupId, uid }: FeedOwner): string =>
  groupId === undefined ? `user-${uid}` : `group-${groupId}`

/** A feed that was never loaded has more too. */
export const hasMore = (feed: PaginatedItems | undefined): boolean => feed?.nextPageToken !== ''

import type { Announcement } from '../announcements/announcement'
import type { Comment } from '../comments/comment'
import type { GroupWorkout, Workout } from '../workouts/workout'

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

import type { AppState } from '../../store/state'
import type { Announcement, AnnouncementType } from '../announcements/announcement'
import type { LinkType } from '../links/link'
import { isAuthorized, type MembershipRole } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import type { Workout } from '../workouts/workout'
import { selectOwnWorkout } from '../workouts/workoutsSelectors'

/** A post, a workout, or a post with the workout that it presents. */
export interface FeedItemRecords {
  readonly post?: Announcement | undefined
  readonly workout?: Workout | undefined
}

export type FeedItemOption = 'edit' | 'remove' | 'report' | 'download' | 'share'

export const typeOf = ({ post }: FeedItemRecords): AnnouncementType => post?.data.type ?? 'workout'

interface Viewer {
  /** Whether the item is theirs, or they took part in it. */
  readonly canEdit: boolean
  readonly role: MembershipRole
  /** Whether they wrote it down for others. */
  readonly wroteIt?: boolean
}

/** Whether the user wrote a workout down for others, and wasn't there. */
export const isWrittenDown = (
  { auth: { userId = 0 } }: AppState,
  { recordedBy, sharedWith }: Workout,
): boolean => recordedBy === userId && !sharedWith.includes(userId)

/** The options that somebody has for an item, in the order of its menu. */
export function optionsFor(
  type: AnnouncementType,
  { canEdit, role, wroteIt }: Viewer,
): readonly FeedItemOption[] {
  const options: FeedItemOption[] = ['share']
  if (type === 'video') options.push('download')
  if (canEdit) return [...options, 'edit', 'remove']
  return isAuthorized(role) || wroteIt ? [...options, 'report', 'remove'] : [...options, 'report']
}

export function viewerOf(state: AppState, { post, workout }: FeedItemRecords): Viewer {
  const isOwn = post?.uid === state.auth.userId || selectOwnWorkout(state, workout?.id) !== undefined
  const wroteIt = workout !== undefined && isWrittenDown(state, workout)
  return { canEdit: isOwn, role: selectRole(state), wroteIt }
}

/** The target of a link to an item. */
export function linkTargetOf(item: FeedItemRecords): { readonly postId: number; readonly type: LinkType } {
  const { post, workout } = item
  if (workout && typeOf(item) !== 'video') return { postId: workout.id, type: 'workout' }
  return { postId: post?.id ?? 0, type: typeOf(item) === 'video' ? 'video' : 'announcement' }
}

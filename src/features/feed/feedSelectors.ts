import { createSelector } from '@reduxjs/toolkit'
import { shallowEqual } from 'react-redux'
import type { AppState } from '../../store/state'
import { type Announcement, groupWorkoutIdOf } from '../announcements/announcement'
import type { Workout } from '../workouts/workout'
import { selectUserWorkouts } from '../workouts/workoutsSelectors'
import { feedKey } from './feed'

const nothing: readonly number[] = []

/** The list stays the same while only what its posts hold changes: then each card draws itself anew. */
const sameIds = { memoizeOptions: { resultEqualityCheck: shallowEqual } }

const selectTeamFeed = ({ feeds, groups }: AppState) => feeds[feedKey({ groupId: groups.selectedGroup })]

/** The workout that a post presents, as far as it is loaded. */
export function selectWorkoutOfPost(
  { workouts }: Pick<AppState, 'workouts'>,
  post: Announcement | undefined,
): Workout | undefined {
  const groupWorkout = workouts.groupWorkouts[(post && groupWorkoutIdOf(post)) ?? -1]
  return workouts.workouts[groupWorkout?.workoutId ?? -1]
}

/**
 * The ids of the posts that the selected team's feed shows, the newest first: those whose authors are known, without
 * what the user has reported. Of workouts that were logged together the first stands for all.
 */
export const selectFeedPosts: (state: AppState) => readonly number[] = createSelector(
  [
    (state: AppState) => selectTeamFeed(state)?.ids ?? nothing,
    ({ announcements }: AppState) => announcements.announcements,
    ({ workouts }: AppState) => workouts,
    ({ users }: AppState) => users,
    ({ reports }: AppState) => reports,
  ],
  (ids, posts, workouts, users, reports) =>
    ids
      .flatMap((id) => {
        const post = posts[id]
        if (!post || !users[post.uid] || reports.announcements[id] || reports.users[post.uid]) return []
        const workout = selectWorkoutOfPost({ workouts }, post)
        if (workout?.parentId !== undefined) return []
        return { id, time: workout?.timestamp ?? post.timestamp }
      })
      .sort((one, other) => other.time - one.time)
      .map(({ id }) => id),
  sameIds,
)

/** What the signed-in user has logged, which is the feed of somebody without a team. */
export const selectOwnWorkouts: (state: AppState) => readonly number[] = createSelector(
  [(state: AppState) => selectUserWorkouts(state, state.auth.userId ?? 0)],
  (list) => (list?.workouts ?? []).filter(({ parentId }) => parentId === undefined).map(({ id }) => id),
  sameIds,
)

/** The loaded posts of a list of videos whose authors are known, by `videoListKey`; nothing before its first page. */
export const selectVideoPosts: (state: AppState, key: string) => readonly number[] | undefined =
  createSelector(
    [
      ({ announcements }: AppState, key: string) => announcements.videos[key]?.announcements,
      ({ announcements }: AppState) => announcements.announcements,
      ({ users }: AppState) => users,
    ],
    (ids, posts, users) => ids?.filter((id) => users[posts[id]?.uid ?? 0]),
    sameIds,
  )

import { createSelector } from '@reduxjs/toolkit'
import { shallowEqual } from 'react-redux'
import type { AppState } from '../../store/state'
import { type Announcement, groupWorkoutIdOf } from '../announcements/announcement'
import { noTeam } from '../groups/group'
import type { Submission } from '../outbox/outbox'
import { selectFeedSubmissions } from '../outbox/outboxSelectors'
import { isReported, selectHidden } from '../reports/reportsSelectors'
import { cardOf, inOrder } from '../workouts/together'
import type { Workout } from '../workouts/workout'
import { selectUserWorkouts } from '../workouts/workoutsSelectors'

const nothing: readonly number[] = []

/** The list stays the same while only what its posts hold changes: then each card draws itself anew. */
const sameIds = { memoizeOptions: { resultEqualityCheck: shallowEqual } }

const selectTeamFeed = ({ feeds, groups }: AppState) => feeds[groups.selectedGroup ?? noTeam]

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
 * what the user has reported. Of workouts that were done together the first one there stands for all.
 */
export const selectFeedPosts: (state: AppState) => readonly number[] = createSelector(
  [
    (state: AppState) => selectTeamFeed(state)?.ids ?? nothing,
    ({ announcements }: AppState) => announcements.announcements,
    ({ workouts }: AppState) => workouts,
    ({ users }: AppState) => users,
    selectHidden,
  ],
  (ids, posts, workouts, users, reports) => {
    const shown = ids.flatMap((id) => {
      const post = posts[id]
      if (!post || !users[post.uid] || isReported(reports, 'announcements', post)) return []
      const workout = selectWorkoutOfPost({ workouts }, post)
      return { id, workout, time: workout?.timestamp ?? post.timestamp }
    })
    const first = new Map<string, Workout>()
    for (const { workout } of shown) {
      const before = workout && first.get(cardOf(workout))
      if (workout && (!before || inOrder(workout, before) < 0)) first.set(cardOf(workout), workout)
    }
    return shown
      .filter(({ workout }) => !workout || first.get(cardOf(workout)) === workout)
      .sort((one, other) => other.time - one.time)
      .map(({ id }) => id)
  },
  sameIds,
)

/** The posts on their way to the selected team. The feed may have one before its answer is there, and shows it once. */
export const selectWaitingPosts: (state: AppState) => readonly Submission[] = createSelector(
  [
    selectFeedSubmissions,
    ({ announcements }: AppState) => announcements.announcements,
    ({ workouts }: AppState) => workouts.workouts,
    ({ auth }: AppState) => auth.userId,
  ],
  (submissions, posts, workouts, uid) =>
    submissions.filter(({ id, parent, createdAt }) =>
      parent === 'workout'
        ? !Object.values(workouts).some(({ idempotencyKey }) => idempotencyKey === id)
        : !Object.values(posts).some((post) => post.uid === uid && post.timestamp === createdAt),
    ),
  sameIds,
)

/** The user's own workouts: the feed of somebody who has no team any more, until they are led on. */
export const selectOwnWorkouts: (state: AppState) => readonly number[] = createSelector(
  [(state: AppState) => selectUserWorkouts(state, state.auth.userId ?? 0)],
  (list) => (list?.workouts ?? []).map(({ id }) => id),
  sameIds,
)

/**
 * The loaded posts of a list of videos, by `videoListKey`: those whose authors are known, without what the user has
 * reported. Nothing before its first page.
 */
export const selectVideoPosts: (state: AppState, key: string) => readonly number[] | undefined =
  createSelector(
    [
      ({ announcements }: AppState, key: string) => announcements.videos[key]?.ids,
      ({ announcements }: AppState) => announcements.announcements,
      ({ users }: AppState) => users,
      selectHidden,
    ],
    (ids, posts, users, reports) =>
      ids?.filter((id) => {
        const post = posts[id]
        return post && users[post.uid] && !isReported(reports, 'announcements', post)
      }),
    sameIds,
  )

import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Announcement_Type } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { GroupWorkoutSchema, type Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import { commonTeams, isCoach, membershipIn, membershipsOf } from '../rights'
import { addAnnouncement, postOf, removeAnnouncement } from '../services/announcements'
import { readersOf, sharesOf } from '../shown'
import type { Tables } from '../tables'

/** Shows a workout, with a post of its own, in those of the teams that its athlete belongs to. */
export function shareWorkout(
  tables: Tables,
  { id, uid, timestamp, mentions }: Workout,
  groupIds: Iterable<number>,
) {
  const shown = new Set(teamsOf(tables, id))
  for (const groupId of new Set(groupIds)) {
    if (shown.has(groupId) || !membershipIn(tables, uid, groupId)) continue
    const shareId = tables.groupWorkouts.nextId()
    const time = timestampFromMs(now())
    const share = { id: shareId, uid, workoutId: id, groupId, createdAt: time, updatedAt: time }
    tables.groupWorkouts.put(shareId, create(GroupWorkoutSchema, share))
    addAnnouncement(tables, {
      uid,
      groupId,
      timestamp,
      mentions,
      type: Announcement_Type.WORKOUT,
      content: { case: 'workout', value: { groupWorkoutId: shareId } },
    })
  }
}

/** The teams in which a workout is shown. */
export const teamsOf = (tables: Tables, workoutId: number | undefined): number[] =>
  sharesOf(tables, workoutId).map(({ groupId = 0 }) => groupId)

/** Lets the posts of a workout stand where it belongs in the feeds: at the time at which it was done. */
export function datePosts(tables: Tables, { id, timestamp }: Workout) {
  for (const share of tables.groupWorkouts.by('workoutId', id)) {
    const post = postOf(tables, share)
    if (post) tables.announcements.put(post.id ?? 0, { ...post, timestamp })
  }
}

/** Takes a workout out of these teams, or out of all. */
export function hideWorkout(tables: Tables, workoutId: number | undefined, groupIds?: readonly number[]) {
  for (const share of tables.groupWorkouts.by('workoutId', workoutId)) {
    if (groupIds && !groupIds.includes(share.groupId ?? 0)) continue
    removeAnnouncement(tables, postOf(tables, share)?.id ?? 0)
    tables.groupWorkouts.delete(share.id ?? 0)
  }
}

/** Removes what somebody has posted in a team, or in all, and takes their workouts out of it. */
export function removePosts(tables: Tables, author: number | undefined, team?: number) {
  for (const { id = 0, groupId, content } of tables.announcements.by('uid', author)) {
    if (team !== undefined && groupId !== team) continue
    if (content.case === 'workout') tables.groupWorkouts.delete(content.value.groupWorkoutId ?? 0)
    removeAnnouncement(tables, id)
  }
}

/**
 * Whether somebody took part in a workout or wrote it down. One's own stays one's own; with others' that lasts while
 * both share a team.
 */
export const tookPart = (tables: Tables, { uid, recordedBy, sharedWith }: Workout, other: number): boolean =>
  uid === other || ([recordedBy, ...sharedWith].includes(other) && commonTeams(tables, other, uid).length > 0)

/**
 * Which workouts somebody may see: those they took part in or wrote down, those shown in a team of theirs, and as a
 * coach all of the team's.
 */
export function visibleWorkouts(tables: Tables, viewer: number): (workout: Workout) => boolean {
  const own = membershipsOf(tables, viewer)
  const teams = new Set(
    own.flatMap(({ parentId = 0 }) => (readersOf(tables, parentId).has(viewer) ? parentId : [])),
  )
  const coached = own.filter(({ role }) => isCoach(role))
  return (workout) =>
    tookPart(tables, workout, viewer) ||
    teamsOf(tables, workout.id).some((team) => teams.has(team)) ||
    coached.some(({ parentId }) => membershipIn(tables, workout.uid, parentId))
}

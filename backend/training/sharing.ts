import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { type Announcement, Announcement_Type } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  type GroupWorkout,
  GroupWorkoutSchema,
  type Workout,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import { activeMemberships, levelOf, membershipIn } from '../rights'
import { addAnnouncement, removeAnnouncement } from '../services/announcements'
import type { Tables } from '../tables'

/** Shows a workout, with a post of its own, in those of the teams that its athlete belongs to. */
export function shareWorkout(
  tables: Tables,
  { id, uid, timestamp, mentions }: Workout,
  groupIds: Iterable<number>,
) {
  const shown = new Set(teamsOf(tables, id))
  for (const groupId of new Set(groupIds)) {
    if (shown.has(groupId) || !membershipIn(tables, uid ?? 0, groupId)) continue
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
export const teamsOf = ({ groupWorkouts }: Tables, workoutId: number | undefined): number[] =>
  groupWorkouts.by('workoutId', workoutId).map(({ groupId = 0 }) => groupId)

/** The post with which a workout is shown in a team. */
export const postOf = ({ announcements }: Tables, { id, uid }: GroupWorkout): Announcement | undefined =>
  announcements
    .by('uid', uid)
    .find(({ content }) => content.case === 'workout' && content.value.groupWorkoutId === id)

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
 * Which workouts somebody may see: their own and those they took part in or wrote down, those shown in a team of
 * theirs, and as a coach all of the team's.
 */
export function visibleWorkouts(tables: Tables, viewer: number): (workout: Workout) => boolean {
  const memberships = activeMemberships(tables, Membership_Type.GROUP)
  const own = memberships.filter(({ uid }) => uid === viewer)
  const teams = new Set(own.map(({ parentId }) => parentId))
  const coached = new Set(
    own.filter(({ role }) => levelOf(role) >= levelOf(MembershipRole.COACH)).map(({ parentId }) => parentId),
  )
  const athletes = new Set(memberships.filter(({ parentId }) => coached.has(parentId)).map(({ uid }) => uid))
  const shown = new Set(
    tables.groupWorkouts
      .all()
      .filter(({ groupId }) => teams.has(groupId))
      .map(({ workoutId }) => workoutId),
  )
  return ({ id, uid, recordedBy, sharedWith }) =>
    uid === viewer ||
    recordedBy === viewer ||
    sharedWith.includes(viewer) ||
    shown.has(id) ||
    athletes.has(uid)
}

export const membersOf = (tables: Tables, groupId: number | undefined): ReadonlySet<number | undefined> =>
  new Set(
    activeMemberships(tables, Membership_Type.GROUP)
      .filter(({ parentId }) => parentId === groupId)
      .map(({ uid }) => uid),
  )

import type { Announcement } from '../protocol/gen/halvex/app/v3/announcements_pb'
import {
  type Membership,
  Membership_ReasonInactive,
  Membership_Type,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { GroupWorkout } from '../protocol/gen/halvex/app/v3/workout_records_pb'
import { remembered } from './remembered'
import type { Tables } from './tables'

// What a team still shows of what people have shared in it. Whoever leaves takes it out of the team's sight, with all
// that stands below it, and has it there again when they come back. Of people whom a coach removed, the coach has said
// whether it stays.

/** Those who have left a team and haven't come back. */
export const whoLeft = (tables: Tables, groupId: number | undefined): ReadonlySet<number> =>
  leaversAmong(tables.memberships.by('parentId', groupId))

const leaversAmong = remembered((memberships: readonly Membership[]): ReadonlySet<number> => {
  const left = new Set<number>()
  for (const { uid = 0, type, end, reasonInactive } of memberships) {
    if (type !== Membership_Type.GROUP) continue
    // Somebody's last membership counts.
    if (end && reasonInactive === Membership_ReasonInactive.LEFT) left.add(uid)
    else left.delete(uid)
  }
  return left
})

/** Whether a team shows this post, or this workout. */
export const isShown = (
  tables: Tables,
  { groupId, uid = 0 }: Pick<Announcement | GroupWorkout, 'groupId' | 'uid'>,
): boolean => !whoLeft(tables, groupId).has(uid)

/** A post, if it is there and its team shows it. */
export function shownPost(tables: Tables, id: number | undefined): Announcement | undefined {
  const post = tables.announcements.get(id ?? 0)
  return post && isShown(tables, post) ? post : undefined
}

/** Where a workout is shown. */
export const sharesOf = (tables: Tables, workoutId: number | undefined): GroupWorkout[] =>
  tables.groupWorkouts.by('workoutId', workoutId).filter((share) => isShown(tables, share))

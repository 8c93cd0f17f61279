import { Code } from '@connectrpc/connect'
import type { Announcement } from '../protocol/gen/halvex/app/v3/announcements_pb'
import {
  type Membership,
  Membership_ReasonInactive,
  Membership_Type,
  MembershipRole,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { GroupWorkout } from '../protocol/gen/halvex/app/v3/workout_records_pb'
import { memoized } from './memoized'
import { isActive, levelOf, refuse, requireRole } from './rights'
import type { Tables } from './tables'

// What a team shows of what its members have shared, and to whom.

/**
 * The people whose posts and workouts a team doesn't show: those who leave take them out of its sight, with all that
 * stands below them, until they come back. Of people whom a coach removed, the coach has said what stays.
 */
export const whoLeft = (tables: Tables, groupId: number | undefined): ReadonlySet<number> =>
  leaversAmong(tables.memberships.by('parentId', groupId))

const leaversAmong = memoized((memberships: readonly Membership[]): ReadonlySet<number> => {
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

/** Who sees what is shared in a team. Supporters come to its events, and chat. */
export const readersOf = (tables: Tables, groupId: number | undefined): ReadonlySet<number> =>
  readersAmong(tables.memberships.by('parentId', groupId))

const readersAmong = memoized(
  (memberships: readonly Membership[]): ReadonlySet<number> =>
    new Set(
      memberships
        .filter(isActive(Membership_Type.GROUP))
        .filter(({ role }) => levelOf(role) > levelOf(MembershipRole.SUPPORTER))
        .map(({ uid = 0 }) => uid),
    ),
)

/** A post, if it is there and its team shows it. */
export function shownPost(tables: Tables, id: number | undefined): Announcement | undefined {
  const post = tables.announcements.get(id ?? 0)
  return post && isShown(tables, post) ? post : undefined
}

/** A post that the caller may see; others are refused. */
export function requirePost(
  tables: Tables,
  caller: { readonly uid: number },
  id: number | undefined,
): Announcement {
  const post = shownPost(tables, id)
  if (!post) throw refuse('This post no longer exists.', Code.NotFound)
  requireRole(tables, caller, post.groupId, MembershipRole.PARENT)
  return post
}

/** The places where a workout is shown. */
export const sharesOf = (tables: Tables, workoutId: number | undefined): GroupWorkout[] =>
  tables.groupWorkouts.by('workoutId', workoutId).filter((share) => isShown(tables, share))

import { Code, ConnectError } from '@connectrpc/connect'
import {
  type Membership,
  Membership_Type,
  MembershipRole,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import { memoized } from './memoized'
import type { Tables } from './tables'

/** The level of a role decides who may do what, not its number on the wire. */
const levels: Readonly<Record<MembershipRole, number>> = {
  [MembershipRole.NOT_SET]: 0,
  [MembershipRole.SUPPORTER]: 1,
  [MembershipRole.PARENT]: 2,
  [MembershipRole.ATHLETE]: 3,
  [MembershipRole.CAPTAIN]: 4,
  [MembershipRole.COACH]: 5,
  [MembershipRole.BOT]: 6,
}

export const levelOf = (role: MembershipRole | undefined) => levels[role ?? MembershipRole.NOT_SET] ?? 0

/** Whether a role lets somebody look after a team's members. */
export const isCoach = (role: MembershipRole | undefined) => levelOf(role) >= levelOf(MembershipRole.COACH)

export const refuse = (message: string, code = Code.PermissionDenied) => new ConnectError(message, code)

/** Whether a membership is that of a team, or of a squad, and hasn't ended. */
export const isActive = (type: Membership_Type) => (membership: Membership) =>
  membership.type === type && !membership.end

/** The memberships that somebody has now: of teams, or of squads. */
export const membershipsOf = (tables: Tables, uid: number | undefined, type = Membership_Type.GROUP) =>
  tables.memberships.by('uid', uid).filter(isActive(type))

/** The members that a team or a squad has now, oldest first. */
export const membershipsIn = (tables: Tables, parentId: number | undefined, type = Membership_Type.GROUP) =>
  tables.memberships.by('parentId', parentId).filter(isActive(type))

/** The ids of a team's members. */
export const membersOf = (tables: Tables, groupId: number | undefined): ReadonlySet<number> =>
  idsOf(tables.memberships.by('parentId', groupId))

const idsOf = memoized(
  (memberships: readonly Membership[]): ReadonlySet<number> =>
    new Set(memberships.filter(isActive(Membership_Type.GROUP)).map(({ uid = 0 }) => uid)),
)

export const membershipIn = (tables: Tables, uid: number | undefined, groupId: number | undefined) =>
  membershipsOf(tables, uid).find(({ parentId }) => parentId === groupId)

/** The teams that both belong to, as memberships of the first. */
export const commonTeams = (tables: Tables, uid: number | undefined, other: number | undefined) =>
  membershipsOf(tables, uid).filter(({ parentId }) => membershipIn(tables, other, parentId))

/** The caller's membership of a team; refuses everybody who has none, or a role below `least`. */
export function requireRole(
  tables: Tables,
  caller: { readonly uid: number },
  groupId: number | undefined,
  least: MembershipRole = MembershipRole.SUPPORTER,
): Membership {
  const membership = membershipIn(tables, caller.uid, groupId)
  if (!membership) throw refuse('You are not a member of this team.')
  if (levelOf(membership.role) < levelOf(least)) throw refuse('Your role in this team doesn’t allow this.')
  return membership
}

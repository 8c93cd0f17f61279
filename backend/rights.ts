import { Code, ConnectError } from '@connectrpc/connect'
import {
  type Membership,
  Membership_Type,
  MembershipRole,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { Tables } from './tables'

/** Who may do what follows from the level of a role, not from its number on the wire. */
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

export const refuse = (message: string, code = Code.PermissionDenied) => new ConnectError(message, code)

/** The memberships that last, oldest first. */
export const activeMemberships = ({ memberships }: Tables, type: Membership_Type): readonly Membership[] =>
  memberships.all().filter((membership) => membership.type === type && !membership.end)

export const membershipIn = (tables: Tables, uid: number, groupId: number | undefined) =>
  tables.memberships
    .by('uid', uid)
    .find(({ type, parentId, end }) => type === Membership_Type.GROUP && parentId === groupId && !end)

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

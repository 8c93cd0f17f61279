import { randomUUID } from 'node:crypto'
import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import type { Group } from '../protocol/gen/halvex/app/v3/groups_pb'
import {
  type Membership,
  type Membership_ReasonInactive,
  Membership_Type,
  MembershipRole,
  MembershipSchema,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import type { Identity } from './identity/tokens'
import { activeMemberships, levelOf, membershipIn, refuse } from './rights'
import type { Caller } from './service'
import type { Tables } from './tables'

/** What an invitation's code stands for. Everybody can edit a link, so its role counts only as the code's. */
interface Invitation {
  readonly groupId: number
  readonly role: MembershipRole
}

const invitationsOf = ({ data }: Backend) => data.values<Invitation>('invitations')

/** The roles that codes allow people, who may have no user yet, by identity and team. */
const allowedRolesOf = ({ data }: Backend) => data.values<MembershipRole>('invited')
const keyOf = ({ firebaseUid }: Identity, groupId: number) => `${firebaseUid} ${groupId}`

/** A code that finds the team, and lets whoever uses it join with at most this role. */
export function createInvitation(backend: Backend, groupId: number, role: MembershipRole): string {
  const code = randomUUID()
  invitationsOf(backend).put(code, { groupId, role })
  return code
}

/** The team with this code, or with an invitation of this code, which is remembered for when the caller joins. */
export function findTeam(backend: Backend, caller: Identity, typedCode: string): Group | undefined {
  const code = typedCode.trim().toLowerCase()
  const { groups } = backend.tables
  const invitation = invitationsOf(backend).get(code)
  const group = invitation
    ? groups.get(invitation.groupId)
    : groups.all().find(({ teamCode }) => code !== '' && teamCode?.toLowerCase() === code)
  if (!group?.isActive) return undefined
  const key = keyOf(caller, group.id ?? 0)
  // Looking at a team again by its own code takes no invitation away.
  if (invitation || !allowedRolesOf(backend).get(key))
    allowedRolesOf(backend).put(key, invitation?.role ?? MembershipRole.ATHLETE)
  return group
}

/**
 * Makes the caller a member of a team that a code found for them, in the role asked for as far as the code allows it.
 * Whoever is a member already stays what they are.
 */
export function joinTeam(
  backend: Backend,
  caller: Caller,
  groupId: number | undefined,
  role: MembershipRole = MembershipRole.ATHLETE,
): Membership {
  const { tables } = backend
  const group = tables.groups.get(groupId ?? 0)
  if (!group?.id || !group.isActive) throw refuse('This team no longer exists.', Code.NotFound)
  const allowedRoles = allowedRolesOf(backend)
  const key = keyOf(caller, group.id)
  const allowed = allowedRoles.get(key)
  allowedRoles.delete(key)
  const member = membershipIn(tables, caller.uid, group.id)
  if (member) return member
  if (!allowed) throw refuse('Find this team by its code first.')
  const wanted = levelOf(role) === 0 ? MembershipRole.ATHLETE : role
  return startMembership(tables, {
    uid: caller.uid,
    parentId: group.id,
    type: Membership_Type.GROUP,
    role: levelOf(wanted) > levelOf(allowed) ? allowed : wanted,
  })
}

export function startMembership(
  tables: Tables,
  membership: Required<Pick<Membership, 'uid' | 'parentId' | 'type' | 'role'>>,
): Membership {
  const id = tables.memberships.nextId()
  const start = timestampFromMs(now())
  const started = create(MembershipSchema, { ...membership, id, start, createdAt: start, updatedAt: start })
  tables.memberships.put(id, started)
  return started
}

/** Ends a membership, and with that of a team those of its squads. One that has ended stays as it is. */
export function endMembership(
  tables: Tables,
  membership: Membership,
  reasonInactive: Membership_ReasonInactive,
  customReason?: string,
): Membership {
  if (membership.end) return membership
  const end = timestampFromMs(now())
  const ended: Membership = { ...membership, end, updatedAt: end, reasonInactive, customReason }
  tables.memberships.put(ended.id ?? 0, ended)
  if (membership.type === Membership_Type.GROUP) {
    for (const other of activeMemberships(tables, Membership_Type.SQUAD)) {
      const inTeam = tables.squads.get(other.parentId ?? 0)?.groupId === membership.parentId
      if (other.uid === membership.uid && inTeam) endMembership(tables, other, reasonInactive)
    }
  }
  return ended
}

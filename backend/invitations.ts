import { randomUUID } from 'node:crypto'
import { Code } from '@connectrpc/connect'
import type { Group } from '../protocol/gen/halvex/app/v3/groups_pb'
import { Membership_Type, MembershipRole } from '../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import { timeOf } from './dates'
import type { Identity } from './identity/tokens'
import { levelOf, membershipIn, refuse } from './rights'
import type { Tables } from './tables'

const { ATHLETE } = MembershipRole
const { GROUP } = Membership_Type

/** The invitation behind a code. Everybody can edit a link, so the role counts that stands here. */
interface Invitation {
  readonly groupId: number
  readonly role: MembershipRole
  /** Who invited. */
  readonly uid: number
  /** Nothing in old ones. */
  readonly createdAt?: number
}

const invitationsOf = ({ data }: Backend) => data.values<Invitation>('invitations')

/** The codes by which people, who may have no user yet, found a team. */
const usedCodesOf = ({ data }: Backend) => data.values<string>('usedCodes')
const keyOf = (firebaseUid: string, groupId: number | undefined) => `${firebaseUid} ${groupId}`

/** A code that finds the team, and lets whoever uses it join with at most this role. */
export function createInvitation(backend: Backend, invitation: Invitation): string {
  const code = randomUUID()
  invitationsOf(backend).put(code, { ...invitation, createdAt: now() })
  return code
}

/** The team that has this code, however it is typed. */
export function teamWithCode({ groups }: Tables, typed: string): Group | undefined {
  const code = typed.trim().toLowerCase()
  return code ? groups.all().find(({ teamCode }) => teamCode?.toLowerCase() === code) : undefined
}

/** The team that a code leads to, and the highest role that it gives there now. */
function read(
  backend: Backend,
  { firebaseUid }: Identity,
  code: string,
): { group: Group; role: MembershipRole } | undefined {
  const { tables } = backend
  const invitation = invitationsOf(backend).get(code)
  const group = invitation ? tables.groups.get(invitation.groupId) : teamWithCode(tables, code)
  if (!group?.isActive) return undefined
  if (!invitation) return { group, role: ATHLETE }
  // An invitation counts as long as the member who made it may still invite to that role.
  const inviter = membershipIn(tables, invitation.uid, group.id)
  if (levelOf(inviter?.role) < levelOf(invitation.role)) return undefined
  // Whoever has left the team since, or was removed, doesn't get their role back by it.
  const [user] = tables.users.by('firebaseUid', firebaseUid)
  const hasLeft = tables.memberships
    .by('uid', user?.uid)
    .some(
      ({ type, parentId, end }) =>
        type === GROUP && parentId === group.id && timeOf(end) >= (invitation.createdAt ?? 0),
    )
  return { group, role: hasLeft ? ATHLETE : invitation.role }
}

/** The team with this code, or with an invitation of this code, which is remembered for when the caller joins. */
export function findTeam(backend: Backend, caller: Identity, typedCode: string): Group {
  const code = typedCode.trim().toLowerCase()
  const found = read(backend, caller, code)
  if (!found) {
    const isInvitation = invitationsOf(backend).get(code) !== undefined
    const reason = isInvitation
      ? 'This invitation no longer counts. Please ask for a new one.'
      : 'No team has this code.'
    throw refuse(reason, Code.NotFound)
  }
  // Looking at a team again by its own code takes no invitation away.
  if (levelOf(found.role) >= levelOf(invitedRole(backend, caller, found.group.id)))
    usedCodesOf(backend).put(keyOf(caller.firebaseUid, found.group.id), code)
  return found.group
}

/** The highest role in which somebody may join a team, by the code that found it for them. */
export const invitedRole = (
  backend: Backend,
  caller: Identity,
  groupId: number | undefined,
): MembershipRole | undefined =>
  read(backend, caller, usedCodesOf(backend).get(keyOf(caller.firebaseUid, groupId)) ?? '')?.role

/** Forgets the code by which somebody found a team: to join again they need one anew. */
export const forgetCode = (backend: Backend, firebaseUid: string, groupId: number | undefined) =>
  usedCodesOf(backend).delete(keyOf(firebaseUid, groupId))

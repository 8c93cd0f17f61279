import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Chat_Type } from '../protocol/gen/halvex/app/v3/chats_pb'
import {
  type Membership,
  type Membership_ReasonInactive,
  Membership_Type,
  MembershipRole,
  MembershipSchema,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import { Message_InfoType as InfoType } from '../protocol/gen/halvex/app/v3/messages_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import { startTeamChats, writeLine } from './chats'
import { timeOf } from './dates'
import { forgetCode, invitedRole } from './invitations'
import { lastingLook } from './people'
import { levelOf, membershipIn, membershipsOf, refuse } from './rights'
import type { Caller } from './service'
import { leaveLineups } from './services/lineups'
import type { Tables } from './tables'
import { shareWorkout } from './training/sharing'

const { GROUP, SQUAD } = Membership_Type

interface Joining {
  readonly groupId?: number | undefined
  readonly role?: MembershipRole | undefined
  /** Whether what they trained before shows in the team. */
  readonly portWorkouts?: boolean | undefined
}

/**
 * Makes the caller a member of a team that a code found for them, in the role asked for as far as the code allows it.
 * Somebody who is a member already keeps their role.
 */
export function joinTeam(backend: Backend, caller: Caller, joining: Joining): Membership {
  const { tables } = backend
  const { groupId, role = MembershipRole.ATHLETE, portWorkouts } = joining
  const group = tables.groups.get(groupId ?? 0)
  if (!group?.id || !group.isActive) throw refuse('This team no longer exists.', Code.NotFound)
  const allowed = invitedRole(backend, caller, group.id)
  forgetCode(backend, caller.firebaseUid, group.id)
  const member = membershipIn(tables, caller.uid, group.id)
  if (member) return member
  if (!allowed) throw refuse('Find this team by its code first.')
  const wanted = levelOf(role) === 0 ? MembershipRole.ATHLETE : role
  const membership = startMembership(tables, {
    uid: caller.uid,
    parentId: group.id,
    type: GROUP,
    role: levelOf(wanted) > levelOf(allowed) ? allowed : wanted,
  })
  tellTeam(backend, membership, { infoType: InfoType.USER_JOINED_TEAM, text: 'joined the team' })
  if (portWorkouts && levelOf(membership.role) > levelOf(MembershipRole.SUPPORTER))
    bringWorkouts(tables, membership)
  return membership
}

/** Shows in a newcomer's team what they trained while they had none. What an earlier team was shown, or not, stays there. */
function bringWorkouts(tables: Tables, { uid, parentId: groupId = 0 }: Membership) {
  const earlier = tables.memberships.by('uid', uid).filter(({ type }) => type === GROUP)
  const hadTeam = (time: number) =>
    earlier.some(({ start, end }) => timeOf(start) <= time && (!end || time < timeOf(end)))
  for (const workout of tables.workouts.by('uid', uid)) {
    const wasShown = tables.groupWorkouts.by('workoutId', workout.id).length > 0
    if (!wasShown && !hadTeam(timeOf(workout.createdAt))) shareWorkout(tables, workout, [groupId])
  }
}

/** The record alone, as a team's founder gets it, and whoever is put into a squad. */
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

/** Ends a membership, and with that of a team all that came with it. One that has ended stays as it is. */
export function endMembership(
  backend: Backend,
  membership: Membership,
  reasonInactive: Membership_ReasonInactive,
  customReason?: string,
): Membership {
  if (membership.end) return membership
  const end = timestampFromMs(now())
  const ended: Membership = { ...membership, end, updatedAt: end, reasonInactive, customReason }
  // While their own open apps still hear what the team does, and so go on without it.
  if (membership.type === GROUP) tellTeam(backend, membership, leaving)
  backend.tables.memberships.put(ended.id ?? 0, ended)
  if (membership.type === GROUP) leaveTeam(backend, ended, reasonInactive)
  return ended
}

const leaving = { infoType: InfoType.USER_LEFT_TEAM, text: 'left the team' }

/**
 * Takes a member out of a team's squads, line-ups and chats. Their texts stay. Should they come back, they begin anew:
 * what was said without them isn't theirs to read.
 */
function leaveTeam(backend: Backend, membership: Membership, reason: Membership_ReasonInactive) {
  const { tables } = backend
  const { uid = 0, parentId: groupId } = membership
  for (const squad of membershipsOf(tables, uid, SQUAD))
    if (tables.squads.get(squad.parentId ?? 0)?.groupId === groupId) endMembership(backend, squad, reason)
  leaveLineups(tables, groupId, uid)
  for (const chat of tables.chats.by('groupId', groupId)) {
    if (!chat.users.includes(uid)) continue
    const users = chat.users.filter((user) => user !== uid)
    tables.chats.put(chat.id ?? 0, { ...chat, users })
    writeLine(backend, { ...chat, users }, { uid, ...leaving })
  }
  for (const notification of tables.notifications.by('uid', uid))
    if (notification.groupId === groupId) tables.notifications.delete(notification.id ?? 0)
  const user = tables.users.get(uid)
  if (user) {
    const { firstName, lastName, image } = lastingLook(backend, user)
    tables.leftAs.put(`${uid} ${groupId}`, { uid, firstName, lastName, image })
    forgetCode(backend, user.firebaseUid ?? '', groupId)
    if (user.primaryGroup === groupId) tables.users.put(uid, { ...user, primaryGroup: undefined })
  }
}

/** The team's chat says who came or went, and open apps list the members anew; nobody's phone rings for it. */
function tellTeam(backend: Backend, membership: Membership, line: { infoType: InfoType; text: string }) {
  const { tables } = backend
  const { uid = 0, parentId: groupId } = membership
  startTeamChats(tables, groupId)
  const chat = tables.chats.by('groupId', groupId).find(({ type }) => type === Chat_Type.GROUP)
  if (chat) writeLine(backend, chat, { uid, ...line })
}

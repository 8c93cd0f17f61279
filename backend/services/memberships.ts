import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Membership,
  Membership_ReasonInactive,
  Membership_Type,
  MembershipRole,
  MembershipSchema,
  Memberships,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import { endMembership, joinTeam, startMembership } from '../joining'
import { notify } from '../notify'
import { levelOf, membershipIn, membershipsIn, membershipsOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { removePosts } from '../training/sharing'
import { masked } from '../updates'

const { GROUP, SQUAD } = Membership_Type
const { LEFT, REMOVED } = Membership_ReasonInactive
const { BOT, CAPTAIN, COACH } = MembershipRole

/** People join teams themselves; captains and above give roles and squads, and coaches remove people. */
export const memberships = service(Memberships, (backend) => {
  const { tables } = backend

  const teamOf = ({ type, parentId }: Pick<Membership, 'type' | 'parentId'>) =>
    type === SQUAD ? tables.squads.get(parentId ?? 0)?.groupId : parentId

  const isVisible = (caller: Caller) => {
    const teams = new Set(membershipsOf(tables, caller.uid).map(({ parentId }) => parentId))
    return (membership: Membership) => membership.uid === caller.uid || teams.has(teamOf(membership))
  }

  function stored(id: number | undefined): Membership {
    const membership = tables.memberships.get(id ?? 0)
    if (!membership) throw refuse('No membership was found', Code.NotFound)
    return membership
  }

  /** Nobody gives or takes a role above their own. */
  function requireReach(own: Membership, ...roles: readonly (MembershipRole | undefined)[]) {
    const reached = roles.map(levelOf)
    if (reached.includes(0)) throw refuse('This role can’t be given.', Code.InvalidArgument)
    if (Math.max(...reached) > levelOf(own.role)) throw refuse('Your role in this team doesn’t allow this.')
  }

  /** A team with people in it always has a coach. */
  function requireOtherCoach({ uid, parentId, type, role }: Membership) {
    if (type !== GROUP || role !== COACH) return
    const others = membershipsIn(tables, parentId).filter((other) => other.uid !== uid && other.role !== BOT)
    if (others.length > 0 && !others.some((other) => other.role === COACH))
      throw refuse('Make somebody else a coach first.', Code.FailedPrecondition)
  }

  /** Whoever is told of it may look at another team of theirs. */
  const nameOf = ({ parentId }: Membership) => tables.groups.get(parentId ?? 0)?.name

  /** Tells a member of a change, so that their open app shows what they may do now. */
  function tell(
    { uid = 0, parentId: groupId }: Membership,
    { uid: senderId }: Caller,
    news: { readonly body: string; readonly read?: boolean },
  ) {
    notify(backend, [uid], {
      ...news,
      type: Notification_Type.USER,
      groupId,
      senderId,
      data: { case: 'user', value: { userId: uid } },
    })
  }

  return {
    createGroupMembership({ userId = 0, ...joining }, caller) {
      if (userId && userId !== caller.uid) throw refuse('Everybody joins a team themselves.')
      return joinTeam(backend, caller, joining)
    },

    createSquadMembership({ squadId, userId, role }, caller) {
      const squad = tables.squads.get(squadId ?? 0)
      if (!squad?.id) throw refuse('This squad no longer exists.', Code.NotFound)
      const own = requireRole(tables, caller, squad.groupId, CAPTAIN)
      if (role !== undefined) requireReach(own, role)
      const member = membershipIn(tables, userId, squad.groupId)
      if (!member?.uid) throw refuse('They are not a member of this team.', Code.FailedPrecondition)
      if (membershipsOf(tables, member.uid, SQUAD).some(({ parentId }) => parentId === squad.id))
        throw refuse('They are in this squad already.', Code.AlreadyExists)
      return startMembership(tables, {
        uid: member.uid,
        parentId: squad.id,
        type: SQUAD,
        role: role ?? member.role ?? MembershipRole.ATHLETE,
      })
    },

    listMemberships({ userId, userIds, type: wantedType }, caller) {
      const wanted = new Set(userId ? [userId, ...userIds] : userIds)
      return {
        memberships: [...wanted]
          .flatMap((uid) => tables.memberships.by('uid', uid))
          .filter(({ type, end }) => !end && type === (wantedType ?? type))
          .filter(isVisible(caller)),
      }
    },

    searchMembership({ parentId, type = GROUP, userId }, caller) {
      return {
        membership: membershipsOf(tables, userId, type)
          .filter(isVisible(caller))
          .find((membership) => membership.parentId === parentId),
      }
    },

    updateMembership(request, caller) {
      const membership = stored(request.id)
      const own = requireRole(tables, caller, teamOf(membership), CAPTAIN)
      const changed = masked(MembershipSchema, membership, request, ['role'])
      if (membership.end) throw refuse('This membership has ended.', Code.FailedPrecondition)
      requireReach(own, membership.role, changed.role)
      if (changed.role !== COACH) requireOtherCoach(membership)
      changed.updatedAt = timestampFromMs(now())
      tables.memberships.put(changed.id ?? 0, changed)
      if (changed.type === GROUP && changed.role !== membership.role)
        tell(changed, caller, { body: `Changed your role in ${nameOf(changed)}` })
      return changed
    },

    endMembership({ id, reason, customReason, removeData }, caller) {
      const membership = stored(id)
      const isOwn = membership.uid === caller.uid
      if (!isOwn) requireRole(tables, caller, teamOf(membership), membership.type === SQUAD ? CAPTAIN : COACH)
      if (!membership.end) requireOtherCoach(membership)
      if (removeData && membership.type === GROUP) removePosts(tables, membership.uid, membership.parentId)
      // While it still reaches them. It stands nowhere: what they were told of the team goes.
      if (membership.type === GROUP && !membership.end)
        tell(membership, caller, { body: `Removed you from ${nameOf(membership)}`, read: true })
      return endMembership(backend, membership, reason || (isOwn ? LEFT : REMOVED), customReason)
    },
  }
})

import { Code, ConnectError } from '@connectrpc/connect'
import {
  Membership_ReasonInactive,
  Membership_Type,
  type Membership as MembershipMessage,
  Memberships,
  MembershipRole as WireRole,
} from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { HalvexException } from '../../lib/failure'
import type { Membership, MembershipRole, MembershipType, ReasonInactive } from './membership'

/** The roles on the wire, whose numbers say nothing about their levels. */
export const wireRole = wireEnum<MembershipRole>({
  supporter: WireRole.SUPPORTER,
  parent: WireRole.PARENT,
  athlete: WireRole.ATHLETE,
  captain: WireRole.CAPTAIN,
  coach: WireRole.COACH,
  bot: WireRole.BOT,
})

const wireType = wireEnum<MembershipType>({ group: Membership_Type.GROUP, squad: Membership_Type.SQUAD })

const wireReason = wireEnum<ReasonInactive>({
  removed: Membership_ReasonInactive.REMOVED,
  left: Membership_ReasonInactive.LEFT,
  graduated: Membership_ReasonInactive.GRADUATED,
  custom: Membership_ReasonInactive.CUSTOM,
})

interface EndMembershipArgs {
  readonly id: number
  readonly reason: ReasonInactive
  /** Takes what they logged out of the team as well. */
  readonly removeData?: boolean
}

export function createMembershipsApi(gateway: Gateway) {
  const memberships = gateway.client(Memberships)

  async function search(type: MembershipType, parentId: number, userId: number): Promise<Membership> {
    const { membership } = await memberships.searchMembership({ parentId, type: wireType.to(type), userId })
    if (!membership) throw new HalvexException('No membership was found', 'notFound')
    return membershipFrom(membership)
  }

  const endMembership = async ({ id, reason, removeData }: EndMembershipArgs) =>
    membershipFrom(await memberships.endMembership({ id, reason: wireReason.to(reason), removeData }))

  return {
    endMembership,

    createGroupMembership: async (groupId: number, userId: number, role?: MembershipRole) =>
      membershipFrom(
        await memberships.createGroupMembership({
          groupId,
          userId,
          role: role && wireRole.to(role),
          portWorkouts: true,
        }),
      ),

    /** Their memberships of teams and squads. */
    listUserMemberships: async (userId: number) =>
      gateway.records((await memberships.listMemberships({ userId })).memberships, membershipFrom),

    listUsersSquadMemberships: async (userIds: readonly number[]) =>
      gateway.records(
        (await memberships.listMemberships({ userIds: [...userIds], type: Membership_Type.SQUAD }))
          .memberships,
        membershipFrom,
      ),

    async updateUserRole(groupId: number, userId: number, role: MembershipRole) {
      const membership = await search('group', groupId, userId)
      if (membership.role === role) return membership
      return membershipFrom(
        await memberships.updateMembership({
          id: membership.id,
          role: wireRole.to(role),
          updateMask: { paths: ['role'] },
        }),
      )
    },

    async removeUserFromGroup(groupId: number, userId: number, removeData?: boolean) {
      const { id } = await search('group', groupId, userId)
      return endMembership({ id, reason: 'removed', removeData })
    },

    /** Adds somebody to a squad. If they are in it already, they keep that membership. */
    async createSquadMembership(squadId: number, userId: number) {
      try {
        return membershipFrom(await memberships.createSquadMembership({ squadId, userId }))
      } catch (error) {
        if (!(error instanceof ConnectError) || error.code !== Code.AlreadyExists) throw error
        return search('squad', squadId, userId)
      }
    },
  }
}

const membershipFrom = (message: MembershipMessage): Complete<Membership> => ({
  id: message.id ?? 0,
  uid: message.uid ?? 0,
  parentId: message.parentId ?? 0,
  type: wireType.need(message.type ?? Membership_Type.GROUP, 'membership type'),
  role: wireRole.need(message.role, 'role'),
  start: timeFrom(message.start) ?? 0,
  end: timeFrom(message.end),
  reasonInactive: wireReason.from(message.reasonInactive),
  customReason: message.customReason,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Group_Permission, GroupSchema, Groups } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../../src/lib/now'
import { createTeamCode } from '../../src/lib/teamCode'
import { findTeam, teamWithCode } from '../invitations'
import { startMembership } from '../joining'
import { isCoach, membershipIn, membershipsIn, membershipsOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import type { Tables } from '../tables'
import { masked } from '../updates'

/** Members see their teams, coaches look after them, and whoever knows a team's code finds it. */
export const groups = service(Groups, (backend) => {
  const { tables } = backend
  return {
    // The app asks at every sign-in, also before somebody has a user and could be in a team.
    listGroups(_, { firebaseUid }) {
      const [user] = tables.users.by('firebaseUid', firebaseUid)
      return {
        groups: membershipsOf(tables, user?.uid)
          .flatMap(({ parentId }) => tables.groups.get(parentId ?? 0) ?? [])
          .filter(({ isActive }) => isActive),
      }
    },

    createGroup(request, caller) {
      if (!request.name?.trim()) throw refuse('A team needs a name.', Code.InvalidArgument)
      const { name, description = '', paceMethod, picture, sport, age, gender, timezone = 'UTC' } = request
      const createdAt = timestampFromMs(now())
      const wantedCode = request.teamCode?.trim()
      const sameCode = teamWithCode(tables, wantedCode ?? '')
      if (sameCode?.founder === caller.uid && isCoach(membershipIn(tables, caller.uid, sameCode.id)?.role)) {
        // Another try: only the answer was lost. What was edited since counts.
        const founded = { ...sameCode, name, description, picture, sport, updatedAt: createdAt }
        tables.groups.put(founded.id ?? 0, founded)
        return founded
      }
      const id = tables.groups.nextId()
      const group = create(GroupSchema, {
        id,
        name,
        description,
        paceMethod,
        picture,
        sport,
        age,
        gender,
        timezone,
        teamCode: wantedCode && !sameCode ? wantedCode : createTeamCode(),
        permission: Group_Permission.PRIVATE,
        founder: caller.uid,
        lastModifiedByUid: caller.uid,
        isActive: true,
        createdAt,
        updatedAt: createdAt,
      })
      tables.groups.put(id, group)
      if (request.join) {
        startMembership(tables, {
          uid: caller.uid,
          parentId: id,
          type: Membership_Type.GROUP,
          role: MembershipRole.COACH,
        })
      }
      return group
    },

    updateGroup(request, caller) {
      requireRole(tables, caller, request.id, MembershipRole.COACH)
      const stored = tables.groups.get(request.id ?? 0)
      if (!stored) throw refuse('This team no longer exists.', Code.NotFound)
      const group = masked(GroupSchema, stored, request, ['name', 'description', 'sport', 'picture'])
      if (!group.name?.trim()) throw refuse('A team needs a name.', Code.InvalidArgument)
      group.lastModifiedByUid = caller.uid
      group.updatedAt = timestampFromMs(now())
      tables.groups.put(group.id ?? 0, group)
      return group
    },

    // People look for a team before they have a user of their own.
    searchGroup({ teamCode = '', images, membersCount }, caller) {
      const group = findTeam(backend, caller, teamCode)
      const members = glanceAtMembers(tables, group.id)
      return {
        group,
        images: images ? members.pictures : [],
        membersCount: membersCount ? members.count : undefined,
      }
    },
  }
})

const shownPictures = 5

/** The size of a team and some faces, for people who may join it. */
export function glanceAtMembers(tables: Tables, groupId: number | undefined) {
  const people = membershipsIn(tables, groupId).filter(({ role }) => role !== MembershipRole.BOT)
  return {
    count: people.length,
    pictures: people.flatMap(({ uid }) => tables.users.get(uid ?? 0)?.image || []).slice(0, shownPictures),
  }
}

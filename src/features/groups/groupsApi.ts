import {
  Group_Age,
  Group_Gender,
  Group_Permission,
  Group_Sport,
  type Group as GroupMessage,
  Groups,
} from '../../../protocol/gen/halvex/app/v3/groups_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { HalvexException } from '../../lib/failure'
import { createTeamCode } from '../../lib/teamCode'
import { sqlTimezone } from '../../lib/timezone'
import type { Group, GroupAge, GroupGender, GroupInfo, GroupPermission, GroupSport, NewGroup } from './group'

export const wireSport = wireEnum<GroupSport>({
  rowing: Group_Sport.ROWING,
  running: Group_Sport.RUNNING,
  swimming: Group_Sport.SWIMMING,
  other: Group_Sport.OTHER,
})

const wireAge = wireEnum<GroupAge>({
  junior: Group_Age.JUNIOR,
  collegiate: Group_Age.COLLEGIATE,
  masters: Group_Age.MASTERS,
  national: Group_Age.NATIONAL,
})

const wireGender = wireEnum<GroupGender>({
  men: Group_Gender.MEN,
  women: Group_Gender.WOMEN,
  mixed: Group_Gender.MIXED,
})

const wirePermission = wireEnum<GroupPermission>({
  private: Group_Permission.PRIVATE,
  hidden: Group_Permission.HIDDEN,
  public: Group_Permission.PUBLIC,
})

interface FoundGroup {
  readonly group: Group
  /** Pictures of some members. */
  readonly images: readonly string[]
  readonly membersCount: number
}

export function createGroupsApi(gateway: Gateway) {
  const groups = gateway.client(Groups)
  return {
    /** The teams of whoever is signed in, in the order of joining. */
    listGroups: async () => gateway.records((await groups.listGroups({})).groups, groupFrom),

    createGroup: async ({ name, teamCode = createTeamCode(), description = '', picture, sport }: NewGroup) =>
      groupFrom(
        await groups.createGroup({
          name: name?.trim(),
          teamCode,
          description,
          paceMethod: 'AerobicThreshold',
          picture,
          sport: sport && wireSport.to(sport),
          join: true,
          timezone: sqlTimezone(),
        }),
      ),

    /** Sends only what is named in `changes`; a description that was cleared goes as its name alone. */
    updateGroup: async (id: number, { name, description, sport, picture }: GroupInfo) =>
      groupFrom(
        await groups.updateGroup({
          id,
          name,
          description: description || undefined,
          sport: sport && wireSport.to(sport),
          picture,
          updateMask: {
            paths: Object.entries({ name, description, sport, picture }).flatMap(([path, value]) =>
              value === undefined ? [] : path,
            ),
          },
        }),
      ),

    async searchGroup(teamCode: string): Promise<FoundGroup> {
      const found = await groups.searchGroup({ teamCode, images: true, membersCount: true })
      if (!found.group) throw new HalvexException('Team not found', 'notFound')
      return {
        group: groupFrom(found.group),
        images: found.images,
        membersCount: found.membersCount ?? 0,
      }
    },

    countMembers: async (teamCode: string) =>
      (await groups.searchGroup({ teamCode, membersCount: true })).membersCount ?? 0,
  }
}

const groupFrom = (message: GroupMessage): Complete<Group> => ({
  id: message.id ?? 0,
  name: message.name ?? '',
  teamCode: message.teamCode ?? '',
  founder: message.founder ?? 0,
  permission: wirePermission.need(message.permission, 'permission'),
  description: message.description ?? '',
  picture: message.picture ?? '',
  paceMethod: message.paceMethod ?? '',
  sport: wireSport.from(message.sport) ?? 'running',
  age: wireAge.from(message.age),
  gender: wireGender.from(message.gender),
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
  timezone: message.timezone ?? 'UTC',
  isActive: message.isActive ?? true,
})

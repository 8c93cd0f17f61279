import { clone, create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Membership_Type, MembershipRole } from '../protocol/gen/halvex/app/v3/memberships_pb'
import {
  type User,
  User_Settings_Status,
  User_SettingsSchema,
  User_UserGroupMembershipSchema,
  User_UserSquadMembershipSchema,
  UserSchema,
} from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { activeMemberships, levelOf } from './rights'
import type { Tables } from './tables'

/** These are for the person themselves and for their coaches. */
export const restrictedFields = [
  'phone',
  'address',
  'city',
  'stateProvince',
  'postalCode',
  'emergencyContactName',
  'emergencyContactPhone',
  'emergencyContactEmail',
  'jlUniSize',
  'tShirtUnisexSize',
  'pantSize',
  'shoeSize',
] as const satisfies (keyof User)[]

/** Adds a person, who is notified of everything until they say otherwise. */
export function addUser(tables: Tables, fields: MessageInitShape<typeof UserSchema>): User {
  const uid = tables.users.nextId()
  const time = timestampFromMs(now())
  const user = create(UserSchema, fields)
  user.uid = uid
  user.notificationsOptIn = true
  user.createdAt = user.updatedAt = time
  user.settings = create(User_SettingsSchema, {
    notifyChat: true,
    notifyLikes: true,
    notifyComments: true,
    notifyChainComments: true,
    notifyPosts: true,
    notifySchedule: true,
    status: User_Settings_Status.NONE,
  })
  tables.users.put(uid, user)
  return user
}

/** Whether somebody coaches the other in a team of both. */
export function isCoachOf(tables: Tables, uid: number, other: number | undefined): boolean {
  const memberships = activeMemberships(tables, Membership_Type.GROUP)
  return memberships.some(
    (membership) =>
      membership.uid === uid &&
      levelOf(membership.role) >= levelOf(MembershipRole.COACH) &&
      memberships.some(({ uid, parentId }) => uid === other && parentId === membership.parentId),
  )
}

/**
 * People as a user sees them: with the teams and squads that both belong to. They see nobody with whom they never
 * shared a team of theirs, but those who have left it, because old posts need names.
 */
export function visibleTo(tables: Tables, viewer: number, people: readonly User[]): User[] {
  const groups = activeMemberships(tables, Membership_Type.GROUP)
  const squads = activeMemberships(tables, Membership_Type.SQUAD)
  const teams = new Set(groups.filter(({ uid }) => uid === viewer).map(({ parentId }) => parentId))
  const known = new Set([viewer])
  for (const { type, parentId, uid } of tables.memberships.all())
    if (type === Membership_Type.GROUP && uid && teams.has(parentId)) known.add(uid)

  return people
    .filter(({ uid }) => known.has(uid ?? 0))
    .map((user) => {
      const seen = clone(UserSchema, user)
      if (user.uid !== viewer && !isCoachOf(tables, viewer, user.uid))
        for (const field of restrictedFields) delete seen[field]
      seen.groups = groups
        .filter(({ uid, parentId }) => uid === user.uid && teams.has(parentId))
        .map(({ id, parentId, role }) =>
          create(User_UserGroupMembershipSchema, { membershipId: id, groupId: parentId, role }),
        )
      seen.squads = squads
        .filter(({ uid }) => uid === user.uid)
        .flatMap(({ id, parentId, role }) => {
          const squad = tables.squads.get(parentId ?? 0)
          if (!squad || !teams.has(squad.groupId)) return []
          const { groupId, name } = squad
          return create(User_UserSquadMembershipSchema, {
            membershipId: id,
            squadId: squad.id,
            groupId,
            role,
            squadName: name,
          })
        })
      return seen
    })
}

/** As others see it. */
export function personName({ users }: Tables, uid: number | undefined): string {
  const { firstName = '', lastName = '' } = users.get(uid ?? 0) ?? {}
  return `${firstName} ${lastName}`.trim()
}

import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Membership_Type } from '../protocol/gen/halvex/app/v3/memberships_pb'
import {
  type User,
  User_Settings_Status,
  User_SettingsSchema,
  User_UserGroupMembershipSchema,
  User_UserSquadMembershipSchema,
  UserSchema,
} from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { commonTeams, isCoach, membershipsOf } from './rights'
import type { Tables } from './tables'

/** These are for the person themselves and for their coaches, who may change them too. */
export const restrictedFields = [
  'phone',
  'address',
  'city',
  'stateProvince',
  'postalCode',
  'emergencyContactName',
  'emergencyContactPhone',
  'emergencyContactEmail',
  'height',
  'weight',
  'seatedHeight',
  'legLength',
  'wingSpan',
  'dietaryRestrictions',
  'jlUniSize',
  'tShirtUnisexSize',
  'pantSize',
  'shoeSize',
] as const satisfies (keyof User)[]

/** What nobody else gets. */
const withoutOwn: Partial<User> = {
  firebaseUid: undefined,
  settings: undefined,
  notificationsOptIn: undefined,
  primaryGroup: undefined,
  interest: undefined,
}
const withoutRestricted: Partial<User> = {
  ...withoutOwn,
  ...Object.fromEntries(['email', ...restrictedFields].map((field) => [field, undefined])),
}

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
export const isCoachOf = (tables: Tables, uid: number, other: number | undefined): boolean =>
  commonTeams(tables, uid, other).some(({ role }) => isCoach(role))

/**
 * People as a user sees them: with the teams and squads that both belong to. They see nobody with whom they never
 * shared a team of theirs, but those who have left it, because old posts need names.
 */
export function visibleTo(tables: Tables, viewer: number, people: readonly User[]): User[] {
  const roles = new Map(membershipsOf(tables, viewer).map(({ parentId, role }) => [parentId, role]))

  return people.flatMap((user) => {
    const shared = tables.memberships
      .by('uid', user.uid)
      .filter(({ type, parentId }) => type === Membership_Type.GROUP && roles.has(parentId))
    if (user.uid !== viewer && shared.length === 0) return []
    const groups = shared.filter(({ end }) => !end)
    const isAthleteOfTheirs = groups.some(({ parentId }) => isCoach(roles.get(parentId)))
    return {
      ...user,
      ...(user.uid !== viewer && (isAthleteOfTheirs ? withoutOwn : withoutRestricted)),
      groups: groups.map(({ id, parentId, role }) =>
        create(User_UserGroupMembershipSchema, { membershipId: id, groupId: parentId, role }),
      ),
      squads: membershipsOf(tables, user.uid, Membership_Type.SQUAD).flatMap(({ id, parentId, role }) => {
        const squad = tables.squads.get(parentId ?? 0)
        if (!squad || !roles.has(squad.groupId)) return []
        const { groupId, name } = squad
        return create(User_UserSquadMembershipSchema, {
          membershipId: id,
          squadId: squad.id,
          groupId,
          role,
          squadName: name,
        })
      }),
    }
  })
}

/** As others see it. */
export function personName({ users }: Tables, uid: number | undefined): string {
  const { firstName = '', lastName = '' } = users.get(uid ?? 0) ?? {}
  return `${firstName} ${lastName}`.trim()
}

import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { type Membership, Membership_Type } from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { Squad } from '../protocol/gen/halvex/app/v3/squads_pb'
import {
  type User,
  User_Settings_Status,
  User_SettingsSchema,
  User_UserGroupMembershipSchema,
  User_UserSquadMembershipSchema,
  UserSchema,
} from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { day } from '../src/lib/spans'
import type { Backend } from './backend'
import { memoized } from './memoized'
import { commonTeams, isCoach, membershipIn, membershipsOf } from './rights'
import type { Tables } from './tables'

const { GROUP, SQUAD } = Membership_Type

/** The fields that only the person and their coaches see, who may change them, too. */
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

/** The fields that nobody but the person gets. */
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
 * shared a team of theirs, and of those who are no longer in it only name and picture: what they said still stands there.
 */
export function visibleTo(tables: Tables, viewer: number, people: readonly User[]): User[] {
  const teams = new Map(
    membershipsOf(tables, viewer).map(({ parentId = 0, role }) => [parentId, isCoach(role)]),
  )
  const squads = tables.squads.all()
  const view = viewWith(teams)
  return people.flatMap((user) => {
    const memberships = tables.memberships.by('uid', user.uid)
    const seen = view(user, memberships, squads)
    if (user.uid === viewer) return { ...user, groups: seen.groups, squads: seen.squads }
    if (seen.groups.length > 0) return seen
    const last = memberships.findLast(({ type, parentId = 0 }) => type === GROUP && teams.has(parentId))
    return last ? { ...seen, ...tables.leftAs.get(`${user.uid} ${last.parentId}`) } : []
  })
}

/** The teams that somebody belongs to, and whether they coach them. */
type Teams = ReadonlyMap<number, boolean>

const views = new Map<string, ReturnType<typeof createView>>()

/** People of the same teams, with the same ones to coach, share a view of the others: a large team is made ready once. */
function viewWith(teams: Teams) {
  const key = String([...teams].sort(([one], [other]) => one - other))
  const view = views.get(key) ?? createView(teams)
  views.set(key, view)
  return view
}

const createView = (teams: Teams) =>
  memoized((user: User, memberships: readonly Membership[], squads: readonly Squad[]): User => {
    const active = memberships.filter(({ end }) => !end)
    const groups = active.filter(({ type, parentId = 0 }) => type === GROUP && teams.has(parentId))
    if (groups.length === 0) {
      const { uid, firstName, lastName, image, createdAt, updatedAt } = user
      return create(UserSchema, { uid, firstName, lastName, image, createdAt, updatedAt })
    }
    const isAthleteOfTheirs = groups.some(({ parentId = 0 }) => teams.get(parentId))
    return {
      ...user,
      ...(isAthleteOfTheirs ? withoutOwn : withoutRestricted),
      groups: groups.map(({ id, parentId, role }) =>
        create(User_UserGroupMembershipSchema, { membershipId: id, groupId: parentId, role }),
      ),
      squads: active.flatMap(({ id, type, parentId, role }) => {
        const squad = type === SQUAD && squads.find((one) => one.id === parentId)
        if (!squad || !teams.has(squad.groupId ?? 0)) return []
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

/** Name and picture of somebody as a team shows them: of those who have left it, as they were then. */
export const shownAs = (
  tables: Tables,
  uid: number | undefined,
  groupId: number | undefined,
): Appearance | undefined =>
  (!membershipIn(tables, uid, groupId) && tables.leftAs.get(`${uid} ${groupId}`)) ||
  tables.users.get(uid ?? 0)

/** Somebody's name, as others see it, or as a team shows it. */
export function personName(tables: Tables, uid: number | undefined, groupId?: number): string {
  const { firstName = '', lastName = '' } = shownAs(tables, uid, groupId) ?? {}
  return `${firstName} ${lastName}`.trim()
}

type Appearance = Pick<User, 'firstName' | 'lastName' | 'image'>

/** How people looked before their last change, and when that was. */
const earlierLooks = ({ data }: Pick<Backend, 'data'>) =>
  data.values<Appearance & { readonly until: number }>('earlierLooks')

/** How a team goes on showing somebody who leaves it: nobody changes their name for that, and leaves it behind. */
export function lastingLook(backend: Pick<Backend, 'data'>, user: User): Appearance {
  const earlier = earlierLooks(backend).get(user.uid ?? 0)
  const { firstName, lastName, image } = earlier && earlier.until > now() - day ? earlier : user
  return { firstName, lastName, image }
}

/** Keeps how somebody looked who has changed their name or picture. */
export function keepLook(backend: Pick<Backend, 'data'>, before: User, after: User): void {
  const isSame = (['firstName', 'lastName', 'image'] as const).every((name) => before[name] === after[name])
  if (!isSame) earlierLooks(backend).put(before.uid ?? 0, { ...lastingLook(backend, before), until: now() })
}

export const forgetLook = (backend: Pick<Backend, 'data'>, uid: number) => earlierLooks(backend).delete(uid)

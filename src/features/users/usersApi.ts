import type { MessageInitShape } from '@bufbuild/protobuf'
import { Consent_Method, Legal } from '../../../protocol/gen/halvex/app/v3/legal_pb'
import {
  type UpdateUserRequestSchema,
  User_Settings_Status,
  User_Sex,
  type User as UserMessage,
  Users,
} from '../../../protocol/gen/halvex/app/v3/users_pb'
import type { Gateway } from '../../gateway/gateway'
import { allPages } from '../../gateway/pages'
import { dateFrom, dateOf, timeFrom, timestampOf, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { now } from '../../lib/now'
import { plainName } from '../../lib/texts'
import { positionFrom, sportPositions } from '../groups/sportPosition'
import type { MembershipRole } from '../memberships/membership'
import { wireRole } from '../memberships/membershipsApi'
import { batched } from './batched'
import { changedSettings, type NotificationStatus, type SettingsChange, type UserSettings } from './settings'
import {
  changesOf,
  type ProfileInfo,
  type TShirtSize,
  tShirtSizes,
  type User,
  type UserProfile,
  type UserSex,
} from './user'

const wireSex = wireEnum<UserSex>({ male: User_Sex.MALE, female: User_Sex.FEMALE })
const wireStatus = wireEnum<NotificationStatus>({
  none: User_Settings_Status.NONE,
  mute: User_Settings_Status.MUTE,
})

/** A new user's own data, and the team that they join with the sign-up. */
interface NewUser {
  readonly firstName: string
  readonly lastName: string
  readonly email?: string
  readonly phone?: string
  readonly bio?: string
  readonly interest?: string
  readonly image?: string
  readonly groupId?: number
  readonly role?: MembershipRole
}

type Changes = Omit<MessageInitShape<typeof UpdateUserRequestSchema>, '$typeName' | 'uid' | 'updateMask'>

export function createUsersApi(gateway: Gateway) {
  const users = gateway.client(Users)
  const legal = gateway.client(Legal)
  const userFrom = createReader(gateway)

  async function listUsers(
    whose: { readonly groupId: number } | { readonly userIds: number[] },
  ): Promise<User[]> {
    const pages = await allPages((pageToken) => users.listUsers({ ...whose, pageToken }))
    return gateway.records(
      pages.flatMap((page) => page.users),
      userFrom,
    )
  }
  const byIds = batched((userIds) => listUsers({ userIds }))

  const update = async (uid: number, changes: Changes, paths: string[]) =>
    userFrom(await users.updateUser({ ...changes, uid, updateMask: { paths } }))

  return {
    getUser: async (uid: number, groupId?: number) => userFrom(await users.getUser({ uid, groupId })),

    /** The user who belongs to an identity. */
    searchUser: async (firebaseUid: string) => userFrom(await users.searchUser({ firebaseUid })),

    listUsersByIds: byIds.load,
    /** Drops the calls for people that are under way: the next user asks with their own rights. */
    forgetCalls: byIds.forget,

    async listGroupUsers(groupId: number) {
      // Behind what else a page asks for as it opens: while thousands of people are read, nothing else is.
      await Promise.resolve()
      return listUsers({ groupId })
    },

    createUser: async ({ role, ...user }: NewUser) =>
      userFrom(await users.createUser({ ...user, role: role && wireRole.to(role) })),

    /** Keeps that they agreed to the terms and the privacy policy. */
    async createConsent(email: string) {
      await legal.createConsent({
        email,
        dateOfConsent: timestampOf(now()),
        termsRevision: 1,
        privacyRevision: 1,
        method: Consent_Method.APP,
      })
    },

    /** Sends only what was edited and differs from the stored profile. */
    updateUserProfile(stored: User, info: ProfileInfo) {
      const changes = changesOf(stored, info)
      const paths = Object.keys(changes).map((name) => (name === 'positions' ? 'position' : name))
      return update(stored.id, toWire(changes), paths)
    },

    updateUserSettings(uid: number, change: SettingsChange) {
      const changes = changedSettings(change)
      const { status, end, ...flags } = changes
      const settings = {
        ...flags,
        status: status && wireStatus.to(status),
        end: end === undefined ? undefined : timestampOf(end),
      }
      const paths = Object.keys(changes).map((name) => `settings.${name}`)
      return update(uid, { settings }, paths)
    },

    updateChatMuteStatus: (uid: number, chatId: number, isMute: boolean) =>
      update(uid, isMute ? { muteChat: [chatId] } : { unmuteChat: [chatId] }, ['mutedChats']),

    /** Without a team the user has no primary one any more. */
    updateUserPrimaryGroup: (uid: number, primaryGroup?: number) =>
      update(uid, { primaryGroup }, ['primaryGroup']),

    async deleteUser(uid: number) {
      await users.deleteUser({ uid })
    },
  }
}

const toWire = ({ dateOfBirth, sex, tShirtUnisexSize, positions, ...others }: ProfileInfo): Changes => ({
  ...others,
  dateOfBirth: dateOfBirth ? dateOf(dateOfBirth) : undefined,
  sex: sex && wireSex.to(sex),
  tShirtUnisexSize: tShirtUnisexSize && tShirtSizes[tShirtUnisexSize],
  position: positions?.map((position) => sportPositions[position].label).join(', '),
})

/** A membership that this build can't read is left out; the person stays. */
const createReader =
  (gateway: Gateway) =>
  (message: UserMessage): Complete<User> => ({
    ...profileFrom(message),
    id: message.uid ?? 0,
    firebaseId: message.firebaseUid ?? '',
    notificationsOptIn: message.notificationsOptIn ?? false,
    settings: settingsFrom(message),
    groups: gateway.records(message.groups, ({ membershipId = 0, groupId = 0, role }) => ({
      membershipId,
      groupId,
      role: wireRole.need(role, 'role'),
    })),
    squads: gateway.records(
      message.squads,
      ({ membershipId = 0, squadId = 0, groupId = 0, role, squadName = '' }) => ({
        membershipId,
        squadId,
        groupId,
        role: wireRole.need(role, 'role'),
        squadName,
      }),
    ),
    accountability: message.accountability && {
      eventsAttended: message.accountability.eventsAttended ?? 0,
      eventsAssigned: message.accountability.eventsAssigned ?? 0,
      attendanceRate: message.accountability.attendanceRate ?? 0,
      workoutsCompleted: message.accountability.workoutsCompleted ?? 0,
      workoutsAssigned: message.accountability.workoutsAssigned ?? 0,
      workoutCompletionRate: message.accountability.workoutCompletionRate ?? 0,
      workoutAccuracy: message.accountability.workoutAccuracy ?? 0,
    },
    createdAt: timeFrom(message.createdAt) ?? 0,
    updatedAt: timeFrom(message.updatedAt) ?? 0,
  })

const positive = (value: number | undefined) => (value !== undefined && value > 0 ? value : undefined)
const sizes = new Map(
  Object.entries(tShirtSizes).map(([size, label]) => [label as string, size as TShirtSize]),
)

const profileFrom = (message: UserMessage): Complete<UserProfile> => ({
  firstName: plainName(message.firstName ?? ''),
  lastName: plainName(message.lastName ?? ''),
  dateOfBirth: message.dateOfBirth && dateFrom(message.dateOfBirth),
  height: positive(message.height),
  weight: positive(message.weight),
  sex: wireSex.from(message.sex),
  country: message.country || undefined,
  address: message.address || undefined,
  city: message.city || undefined,
  stateProvince: message.stateProvince || undefined,
  postalCode: message.postalCode || undefined,
  dietaryRestrictions: message.dietaryRestrictions || undefined,
  bio: message.bio || undefined,
  image: message.image || undefined,
  emergencyContactName: message.emergencyContactName || undefined,
  hometown: message.hometown || undefined,
  jlUniSize: message.jlUniSize || undefined,
  tShirtUnisexSize: sizes.get(message.tShirtUnisexSize ?? ''),
  pantSize: message.pantSize || undefined,
  shoeSize: positive(message.shoeSize),
  highSchoolGraduationYear: positive(message.highSchoolGraduationYear),
  positions: (message.position ?? '').split(',').flatMap((label) => positionFrom(label.trim()) ?? []),
  phone: message.phone || undefined,
  emergencyContactPhone: message.emergencyContactPhone || undefined,
  email: message.email || undefined,
  emergencyContactEmail: message.emergencyContactEmail || undefined,
  primaryGroup: positive(message.primaryGroup),
})

const settingsFrom = ({ settings }: UserMessage): Complete<UserSettings> => ({
  notifyChat: settings?.notifyChat ?? false,
  notifyLikes: settings?.notifyLikes ?? false,
  notifyComments: settings?.notifyComments ?? false,
  notifyChainComments: settings?.notifyChainComments ?? false,
  notifyPosts: settings?.notifyPosts ?? false,
  notifySchedule: settings?.notifySchedule ?? false,
  status: wireStatus.from(settings?.status) ?? 'none',
  end: timeFrom(settings?.end),
  mutedChats: settings?.mutedChats ?? [],
})

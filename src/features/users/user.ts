import { weakMapMemoize } from '@reduxjs/toolkit'
import { changedFields } from '../../lib/changedFields'
import type { CalendarDate } from '../../lib/dates'
import { now } from '../../lib/now'
import { sortedBy } from '../../lib/sorting'
import type { SportPosition } from '../groups/sportPosition'
import type { MembershipRole } from '../memberships/membership'
import type { UserSettings } from './settings'

export type UserSex = 'male' | 'female'

/** The sizes, smallest first, as they are stored and shown. */
export const tShirtSizes = {
  extraSmall: 'Extra Small',
  small: 'Small',
  medium: 'Medium',
  large: 'Large',
  extraLarge: 'Extra Large',
  xxl: 'XXL',
} as const

export type TShirtSize = keyof typeof tShirtSizes

/** 9.5, or 10.0 */
export const shoeSizeText = (size: number): string =>
  Number.isInteger(size) ? size.toFixed(1) : String(size)

/** 5’11”; a dash where it isn't known. */
export function heightText(height: number | undefined): string {
  const inches = Math.round(height ?? 0)
  return inches > 0 ? `${Math.floor(inches / 12)}’${inches % 12}”` : '-'
}

/** The fields of a person that can be edited. */
export interface UserProfile {
  readonly firstName: string
  readonly lastName: string
  readonly dateOfBirth?: CalendarDate
  /** In inches. */
  readonly height?: number
  /** In pounds. */
  readonly weight?: number
  readonly sex?: UserSex
  readonly country?: string
  readonly address?: string
  readonly city?: string
  readonly stateProvince?: string
  readonly postalCode?: string
  readonly dietaryRestrictions?: string
  readonly bio?: string
  /** The address of their picture. */
  readonly image?: string
  readonly emergencyContactName?: string
  readonly hometown?: string
  readonly jlUniSize?: string
  readonly tShirtUnisexSize?: TShirtSize
  readonly pantSize?: string
  readonly shoeSize?: number
  readonly highSchoolGraduationYear?: number
  readonly positions: readonly SportPosition[]
  readonly phone?: string
  readonly emergencyContactPhone?: string
  readonly email?: string
  readonly emergencyContactEmail?: string
  /** The team that the app opens with on a new device. */
  readonly primaryGroup?: number
}

/** A person. Phones, addresses, emergency contacts and sizes are there only for themselves and their coaches. */
export interface User extends UserProfile {
  readonly id: number
  /** Their id at the identity service. */
  readonly firebaseId: string
  readonly notificationsOptIn: boolean
  readonly settings: UserSettings
  readonly groups: readonly UserGroupMembership[]
  readonly squads: readonly UserSquadMembership[]
  readonly accountability?: UserAccountability
  readonly createdAt: number
  readonly updatedAt: number
}

/** The edited fields of a profile, and only those. A field that is there without a value is emptied. */
export type ProfileInfo = Partial<UserProfile>

/** These are changed, but never emptied. */
const kept: readonly string[] = ['firstName', 'lastName', 'image', 'phone'] satisfies (keyof ProfileInfo)[]

/** The fields in which an edited profile differs from the stored one. */
export function changesOf(stored: UserProfile, info: ProfileInfo): ProfileInfo {
  const filledIn = Object.entries(info)
    .map(([name, value]) => [name, value === '' ? undefined : value] as const)
    .filter(([name, value]) => value !== undefined || !kept.includes(name))
  return changedFields(stored, Object.fromEntries(filledIn))
}

interface UserGroupMembership {
  readonly membershipId: number
  readonly groupId: number
  readonly role: MembershipRole
}

interface UserSquadMembership {
  readonly membershipId: number
  readonly squadId: number
  readonly groupId: number
  readonly role: MembershipRole
  readonly squadName: string
}

/** How reliably they came and trained in the past month. */
export interface UserAccountability {
  readonly eventsAttended: number
  readonly eventsAssigned: number
  readonly attendanceRate: number
  readonly workoutsCompleted: number
  readonly workoutsAssigned: number
  readonly workoutCompletionRate: number
  readonly workoutAccuracy: number
}

/** The id of whoever has signed in but not yet finished creating their account. */
export const noUser = -1

export const isPartial = ({ id }: Pick<User, 'id'>): boolean => id === noUser

interface KnownIdentity {
  readonly uid: string
  readonly email?: string
  readonly displayName?: string
  readonly photoUrl?: string
}

/** A user whom only the identity service knows so far. */
export function partialUser({ uid, email, displayName, photoUrl }: KnownIdentity): User {
  const [firstName = '', ...others] = displayName?.trim().split(/\s+/) ?? []
  const time = now()
  return {
    id: noUser,
    firebaseId: uid,
    firstName,
    lastName: others.at(-1) ?? '',
    email,
    image: storableImage(photoUrl),
    country: 'US',
    positions: [],
    notificationsOptIn: true,
    settings: {
      notifyChat: true,
      notifyLikes: true,
      notifyComments: true,
      notifyChainComments: true,
      notifyPosts: true,
      notifySchedule: true,
      status: 'none',
      mutedChats: [],
    },
    groups: [],
    squads: [],
    createdAt: time,
    updatedAt: time,
  }
}

/** The address of a picture, unless it is too long to be kept. */
export const storableImage = (address: string | undefined): string | undefined =>
  address && address.length <= 255 ? address : undefined

export const displayName = ({ firstName, lastName }: Pick<User, 'firstName' | 'lastName'>): string =>
  `${firstName.trim()} ${lastName.trim()}`.trim()

/** Remembered, for whoever sorts a large team asks for each some twenty times. */
const nameToCompare = weakMapMemoize((user: User) => displayName(user).toLowerCase())

/** By name, whatever the case of its letters. */
export function compareUsers(one: User, other: User): number {
  const [name, otherName] = [nameToCompare(one), nameToCompare(other)]
  return name < otherName ? -1 : name > otherName ? 1 : 0
}

/** A whole team in that order, with each name put together once. */
export const byName = (users: readonly User[]): readonly User[] =>
  sortedBy(users, (user) => displayName(user).toLowerCase(), true)

/** Their role in a team; nothing when they don't belong to it. */
export const groupRole = (user: User, groupId: number | undefined): MembershipRole | undefined =>
  user.groups.find((membership) => membership.groupId === groupId)?.role

export const isBot = (user: User, groupId: number | undefined): boolean => groupRole(user, groupId) === 'bot'
export const isCoach = (user: User, groupId: number | undefined): boolean =>
  groupRole(user, groupId) === 'coach'
export const isCaptain = (user: User, groupId: number | undefined): boolean =>
  groupRole(user, groupId) === 'captain'
export const isSupporter = (user: User, groupId: number | undefined): boolean =>
  groupRole(user, groupId) === 'supporter'
/** Captains row too. */
export const isAthlete = (user: User, groupId: number | undefined): boolean =>
  groupRole(user, groupId) === 'athlete' || isCaptain(user, groupId)

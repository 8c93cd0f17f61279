import { HXColors, HXPalette } from '../../design/theme/tokens'

const { neutral } = HXPalette

/**
 * The roles in a team. A role may do all that one of a lower level may. `label` is the role in a sentence or a menu,
 * `title` the one on its tag. Supporters are called athletes in sentences, on purpose.
 */
export const membershipRoles = {
  supporter: {
    level: 1,
    label: 'Athlete',
    title: 'Supporter',
    pillColor: neutral[700],
    textColor: HXColors.textOnDark,
  },
  parent: {
    level: 2,
    label: 'Parent',
    title: 'Parent',
    pillColor: neutral[700],
    textColor: HXColors.textOnDark,
  },
  athlete: {
    level: 3,
    label: 'Athlete',
    title: 'Athlete',
    pillColor: neutral[50],
    textColor: HXColors.textPrimary,
  },
  captain: {
    level: 4,
    label: 'Captain',
    title: 'Captain',
    pillColor: neutral[600],
    textColor: HXColors.textOnDark,
  },
  coach: {
    level: 5,
    label: 'Coach',
    title: 'Coach',
    pillColor: neutral[800],
    textColor: HXColors.textOnDark,
  },
  bot: { level: 6, label: 'Bot', title: 'Bot', pillColor: neutral[700], textColor: HXColors.textOnDark },
} as const

export type MembershipRole = keyof typeof membershipRoles

export const isMembershipRole = (text: unknown): text is MembershipRole =>
  typeof text === 'string' && Object.hasOwn(membershipRoles, text)

/** Whether somebody with `role` may do what takes at least `least`. */
export const reaches = (role: MembershipRole, least: MembershipRole): boolean =>
  membershipRoles[role].level >= membershipRoles[least].level

/** Captains, coaches and bots look after the team. */
export const isAuthorized = (role: MembershipRole): boolean => reaches(role, 'captain')

const offered: readonly MembershipRole[] = ['athlete', 'captain', 'coach', 'bot']

/** The roles that somebody with `role` can give to others. */
export const roleSelection = (role: MembershipRole): MembershipRole[] =>
  offered.filter((other) => reaches(role, other))

export type MembershipType = 'group' | 'squad'

export type ReasonInactive = 'removed' | 'left' | 'graduated' | 'custom'

/** Somebody's place in a team, or in a squad of it. */
export interface Membership {
  readonly id: number
  readonly uid: number
  /** The team or the squad, as `type` says. */
  readonly parentId: number
  readonly type: MembershipType
  readonly role: MembershipRole
  readonly start: number
  /** Nothing while it lasts. */
  readonly end?: number
  readonly reasonInactive?: ReasonInactive
  readonly customReason?: string
  readonly createdAt: number
  readonly updatedAt: number
}

import { type MembershipRole, reaches } from './membership'

interface Option {
  readonly title: string
  /** Who is offered it at all. */
  readonly minimumRole: MembershipRole
  /** The roles of the members that it makes sense for; all of them when it isn't said. */
  readonly appliesTo?: readonly MembershipRole[]
  /** The role that it gives. */
  readonly role?: MembershipRole
  readonly isDestructive?: boolean
}

const athletes: readonly MembershipRole[] = ['athlete', 'supporter', 'parent']
const coaches: readonly MembershipRole[] = ['coach', 'bot']

/** The options that one member has for another, in the order in which they are offered. */
export const userOptions = {
  promoteToCoach: {
    title: 'Promote to Coach',
    minimumRole: 'coach',
    appliesTo: [...athletes, 'captain'],
    role: 'coach',
  },
  promoteToCaptain: {
    title: 'Promote to Captain',
    minimumRole: 'captain',
    appliesTo: athletes,
    role: 'captain',
  },
  demoteToCaptain: {
    title: 'Demote to Captain',
    minimumRole: 'coach',
    appliesTo: coaches,
    role: 'captain',
  },
  demoteToAthlete: {
    title: 'Demote to Athlete',
    minimumRole: 'captain',
    appliesTo: ['captain', ...coaches],
    role: 'athlete',
  },
  report: { title: 'Report to Coaches', minimumRole: 'athlete', isDestructive: true },
  remove: { title: 'Remove from Team', minimumRole: 'coach', isDestructive: true },
} as const satisfies Record<string, Option>

export type UserOption = keyof typeof userOptions

/** The options of somebody with the role `viewer` for a member with the role `shown`. */
export function optionsFor(viewer: MembershipRole, shown: MembershipRole): UserOption[] {
  const all = Object.entries<Option>(userOptions) as [UserOption, Option][]
  return all
    .filter(([, { minimumRole, role, appliesTo = [shown] }]) => {
      const isAllowed = reaches(viewer, minimumRole) && (!role || reaches(viewer, shown))
      return isAllowed && appliesTo.includes(shown)
    })
    .map(([option]) => option)
}

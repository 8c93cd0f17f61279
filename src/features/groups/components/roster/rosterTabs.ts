import type { SvgIconComponent } from '@mui/icons-material'
import {
  LeaderboardIcon,
  PhoneIcon,
  ProfileIcon,
  RosterIcon,
  ShirtIcon,
  SquadsIcon,
} from '../../../../design/icons'
import { type MembershipRole, reaches } from '../../../memberships/membership'
import type { RosterTableColumn } from './rosterColumns'

interface Tab {
  readonly label: string
  readonly Icon: SvgIconComponent
  /** Who sees the tab: whoever has at least this role. */
  readonly least: MembershipRole
  readonly columns: readonly RosterTableColumn[]
  /** More columns, for coaches alone. */
  readonly coachColumns?: readonly RosterTableColumn[]
}

/** These say whose row it is, and stay in sight while the others scroll sideways. */
export const person: readonly RosterTableColumn[] = ['indexNumber', 'profilePicture', 'firstName', 'lastName']
const contact: readonly RosterTableColumn[] = [
  'phoneNumber',
  'email',
  'streetAddress',
  'city',
  'stateProvince',
  'postalCode',
  'country',
  'emergencyContactName',
  'emergencyContactPhone',
  'emergencyContactEmail',
]
const sizes: readonly RosterTableColumn[] = [
  'height',
  'weight',
  'shirtSize',
  'pantSize',
  'uniSize',
  'shoeSize',
]

/** The roster's tabs in their order. Phones have no room for them: there, names and pictures are all. */
export const rosterTabs = {
  overview: {
    label: 'Overview',
    Icon: RosterIcon,
    least: 'supporter',
    columns: [...person, 'role', 'squad', 'positions', 'birthdate', 'graduationYear'],
    coachColumns: ['phoneNumber', 'email'],
  },
  squads: { label: 'Squads', Icon: SquadsIcon, least: 'captain', columns: [...person, 'squad', 'positions'] },
  benchmarks: {
    label: 'Benchmarks',
    Icon: LeaderboardIcon,
    least: 'supporter',
    // The columns for the tests of the team's sport follow.
    columns: [...person, 'squad'],
  },
  contactInfo: {
    label: 'Contact Info',
    Icon: PhoneIcon,
    least: 'coach',
    columns: [...person, 'role', 'squad', 'graduationYear', ...contact],
  },
  clothingSize: {
    label: 'Clothing Sizes',
    Icon: ShirtIcon,
    least: 'coach',
    columns: [...person, 'role', 'squad', 'gender', 'graduationYear', ...sizes],
  },
  fullProfile: {
    label: 'Full Profile',
    Icon: ProfileIcon,
    least: 'coach',
    columns: [
      ...person,
      'role',
      'squad',
      'positions',
      'aboutMe',
      'birthdate',
      'gender',
      'hometown',
      'graduationYear',
      'dietaryRestrictions',
      ...contact,
      ...sizes,
    ],
  },
} as const satisfies Record<string, Tab>

export type RosterTab = keyof typeof rosterTabs

/** The tabs that somebody with this role sees. */
export const tabsFor = (role: MembershipRole): RosterTab[] =>
  (Object.keys(rosterTabs) as RosterTab[]).filter((tab) => reaches(role, rosterTabs[tab].least))

/** The columns of a tab for somebody with this role: none of a tab that they don't see. */
export function getColumns(tab: RosterTab, role: MembershipRole): readonly RosterTableColumn[] {
  const { least, columns, coachColumns = [] }: Tab = rosterTabs[tab]
  if (!reaches(role, least)) return []
  return reaches(role, 'coach') ? [...columns, ...coachColumns] : columns
}

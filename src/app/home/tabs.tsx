import type { SvgIconComponent } from '@mui/icons-material'
import { type ComponentType, lazy } from 'react'
import { RosterFilledIcon, RosterIcon } from '../../design/icons'
import type { HomeTab } from '../../features/home/home'
import type { MembershipRole } from '../../features/memberships/membership'

export interface TabPage {
  readonly tab: HomeTab
  readonly label: string
  readonly Icon: SvgIconComponent
  readonly SelectedIcon: SvgIconComponent
  readonly Page: ComponentType<{ readonly openDrawer: () => void }>
  /** Whose home page has it; everybody's unless it says so. */
  readonly isFor?: (role: MembershipRole) => boolean
}

/** The pages of the home page, in the order of the bar at its bottom. */
const tabs: readonly TabPage[] = [
  {
    tab: 'roster',
    label: 'Roster',
    Icon: RosterIcon,
    SelectedIcon: RosterFilledIcon,
    Page: lazy(() => import('../../features/groups/RosterPage')),
  },
]

export const tabsFor = (role: MembershipRole): readonly TabPage[] =>
  tabs.filter(({ isFor }) => isFor?.(role) ?? true)

/** The page of a tab. A tab that this role doesn't have gives the first one. */
export const pageOf = (pages: readonly TabPage[], tab: HomeTab): TabPage | undefined =>
  pages.find((page) => page.tab === tab) ?? pages[0]

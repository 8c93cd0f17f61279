import type { SvgIconComponent } from '@mui/icons-material'
import { type ComponentType, lazy } from 'react'
import {
  AnalyticsIcon,
  CalendarFilledIcon,
  CalendarIcon,
  ChatsFilledIcon,
  ChatsIcon,
  HomeFilledIcon,
  HomeIcon,
  LeaderboardIcon,
  RosterFilledIcon,
  RosterIcon,
} from '../../design/icons'
import FeedPage from '../feed/FeedPage'
import type { MembershipRole } from '../memberships/membership'
import type { HomeTab } from './home'

export interface TabPage {
  readonly tab: HomeTab
  readonly label: string
  readonly Icon: SvgIconComponent
  readonly SelectedIcon: SvgIconComponent
  readonly Page: ComponentType
  /** How wide bar and content get on wide windows. */
  readonly width: string
}

const feed: TabPage = {
  tab: 'feed',
  label: 'Home',
  Icon: HomeIcon,
  SelectedIcon: HomeFilledIcon,
  // The first thing to be seen: it comes with the home page.
  Page: FeedPage,
  width: 'var(--feed-width)',
}
const roster: TabPage = {
  tab: 'roster',
  label: 'Roster',
  Icon: RosterIcon,
  SelectedIcon: RosterFilledIcon,
  Page: lazy(async () => ({ default: (await import('../groups/Roster')).Roster })),
  width: 'none',
}
const calendar: TabPage = {
  tab: 'calendar',
  label: 'Calendar',
  Icon: CalendarIcon,
  SelectedIcon: CalendarFilledIcon,
  Page: lazy(() => import('../calendar/CalendarPage')),
  width: '840px',
}
const analytics: TabPage = {
  tab: 'analytics',
  label: 'Analytics',
  Icon: AnalyticsIcon,
  SelectedIcon: LeaderboardIcon,
  Page: lazy(() => import('./SummaryPage')),
  width: '840px',
}
const chats: TabPage = {
  tab: 'chats',
  label: 'Chats',
  Icon: ChatsIcon,
  SelectedIcon: ChatsFilledIcon,
  Page: lazy(() => import('../chats/ChatsPage')),
  width: '840px',
}

/** The pages of the home page, in the order of the bar at its bottom. */
export const tabsFor = (role: MembershipRole): readonly TabPage[] =>
  role === 'supporter' ? [roster, calendar, chats] : [feed, calendar, analytics, chats]

/** The page of a tab. A tab that this role doesn't have gives the first one. */
export const pageOf = (pages: readonly TabPage[], tab: HomeTab): TabPage | undefined =>
  pages.find((page) => page.tab === tab) ?? pages[0]

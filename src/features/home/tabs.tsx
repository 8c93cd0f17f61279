import type { SvgIconComponent } from '@mui/icons-material'
import type { ReactNode } from 'react'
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
import { Page, route } from '../../navigation'
import FeedPage from '../feed/FeedPage'
import type { MembershipRole } from '../memberships/membership'
import { LateTab } from './components/LateTab'
import type { HomeTab } from './home'

export interface TabPage {
  readonly tab: HomeTab
  readonly label: string
  readonly Icon: SvgIconComponent
  readonly SelectedIcon: SvgIconComponent
  readonly content: ReactNode
  /** Fetches code that doesn't come with the home page. */
  readonly load?: () => Promise<void>
  /** How wide bar and content get on wide windows. */
  readonly width: string
}

const late = (page: Page) => ({ content: <LateTab page={page} />, load: () => page.load() })

const feed: TabPage = {
  tab: 'feed',
  label: 'Home',
  Icon: HomeIcon,
  SelectedIcon: HomeFilledIcon,
  // The first thing to be seen: it comes with the home page.
  content: <FeedPage />,
  width: 'var(--feed-width)',
}
const roster: TabPage = {
  tab: 'roster',
  label: 'Roster',
  Icon: RosterIcon,
  SelectedIcon: RosterFilledIcon,
  ...late(new Page(route('RosterTab'), async () => ({ default: (await import('../groups/Roster')).Roster }))),
  width: 'none',
}
const calendar: TabPage = {
  tab: 'calendar',
  label: 'Calendar',
  Icon: CalendarIcon,
  SelectedIcon: CalendarFilledIcon,
  ...late(new Page(route('CalendarTab'), () => import('../calendar/CalendarPage'))),
  width: '840px',
}
const analytics: TabPage = {
  tab: 'analytics',
  label: 'Analytics',
  Icon: AnalyticsIcon,
  SelectedIcon: LeaderboardIcon,
  ...late(new Page(route('SummaryTab'), () => import('./SummaryPage'))),
  width: '840px',
}
const chats: TabPage = {
  tab: 'chats',
  label: 'Chats',
  Icon: ChatsIcon,
  SelectedIcon: ChatsFilledIcon,
  ...late(new Page(route('ChatsTab'), () => import('../chats/ChatsPage'))),
  width: '840px',
}

const members = [feed, calendar, analytics, chats]
const supporters = [roster, calendar, chats]

/** The pages of the home page, in the order of the bar at its bottom. */
export const tabsFor = (role: MembershipRole): readonly TabPage[] =>
  role === 'supporter' ? supporters : members

/** The page of a tab. A tab that this role doesn't have gives the first one. */
export const pageOf = (pages: readonly TabPage[], tab: HomeTab): TabPage | undefined =>
  pages.find((page) => page.tab === tab) ?? pages[0]

// @vitest-environment jsdom
import { Code, ConnectError } from '@connectrpc/connect'
import { act, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { LeaderboardRoute } from '../features/analytics/analyticsRoutes'
import CalendarPage from '../features/calendar/CalendarPage'
import { CalendarEventResultsRoute, CalendarEventRoute } from '../features/events/eventsRoutes'
import { PostAndCommentsRoute, WorkoutRoute } from '../features/feed/feedRoutes'
import { JournalResultsRoute } from '../features/journal/journalRoutes'
import { LikesRoute } from '../features/likes/likesRoutes'
import { LineupsRoute } from '../features/lineups/lineupsRoutes'
import { CoachNotes } from '../features/notes/CoachNotes'
import { NotificationsRoute } from '../features/notifications/notificationsRoutes'
import { Page, route } from '../navigation'
import { createTestApp, settled } from '../testing/app'
import { drawApp } from '../testing/drawApp'
import { waitFor } from '../testing/waiting'

const CalendarTab = route('CalendarTab')
const NotesSection = route('NotesSection')

test.each([
  ['calendar', CalendarTab, {}],
  ['coach’s note', NotesSection, {}],
  ['workout', WorkoutRoute, { workoutId: 7 }],
  ['post', PostAndCommentsRoute, { announcementId: 7 }],
  ['practice', CalendarEventRoute, { calendarId: 7 }],
  ['result', CalendarEventResultsRoute, { calendarId: 7 }],
  ['like', LikesRoute, { parentId: 7, type: 'announcement' }],
  ['lineup', LineupsRoute, {}],
  ['notification', NotificationsRoute, {}],
  ['check-in', JournalResultsRoute, {}],
  ['leaderboard', LeaderboardRoute, {}],
] as const)(
  'a %s that can’t be loaded doesn’t look as if there were none, and can be tried again',
  async (_, to, args) => {
    window.history.replaceState(null, '', '/')
    Element.prototype.animate = vi.fn()
    const app = await createTestApp()
    app.pages.add([
      new Page(CalendarTab, async () => ({ default: CalendarPage })),
      new Page(NotesSection, async () => ({ default: () => <CoachNotes userId={1} onUserTap={() => {}} /> })),
    ])
    const navigation = await drawApp(app)
    await app.pages.of(to as never).load()
    const gateway = vi.spyOn(app.backend.transport, 'unary')
    gateway.mockRejectedValue(new ConnectError('Out of order', Code.Internal))
    await act(async () => void navigation.push(to as never, args as never))
    const [again] = await screen.findAllByRole('button', { name: 'Try Again' })
    await act(() => settled(app.store))
    gateway.mockRestore()
    await act(async () => again?.click())
    await act(() => settled(app.store))
    await waitFor(() => expect(again?.isConnected).toBe(false))
  },
)

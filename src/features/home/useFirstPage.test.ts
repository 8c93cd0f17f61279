import { afterEach, expect, test, vi } from 'vitest'
import { now, setNow } from '../../lib/now'
import { day } from '../../lib/spans'
import { createTestApp } from '../../testing/app'
import type { Campaign } from '../campaign/campaign'
import { signedIn } from '../users/usersOperations'
import { firstPageOf } from './useFirstPage'

test('the check-in opens once a day, and not over a schedule that was just made', async () => {
  const { store, platform } = await createTestApp()
  const state = store.getState()
  const first = (didCreateSchedule = false) =>
    firstPageOf({ ...state, calendar: { ...state.calendar, didCreateSchedule } }, platform.flags)
  const opened = (lastWellnessOpenDate: number) =>
    platform.flags.updateWellnessInteractions(state.auth.userId ?? 0, { lastWellnessOpenDate })

  expect(first()).toBe('checkIn')
  expect(first(true)).toBe('calendar')
  opened(now() - day)
  expect(first()).toBe('checkIn')
  opened(now())
  expect(first()).toBeUndefined()
})

afterEach(() => {
  setNow()
  vi.unstubAllEnvs()
})

test.each([
  ['west on the same day', 'Asia/Tokyo', '2027-03-04T07:00+09:00', 'Europe/Berlin', '2027-03-04T18:00+01:00'],
  [
    'west to the day before',
    'Asia/Tokyo',
    '2027-03-05T00:30+09:00',
    'Pacific/Honolulu',
    '2027-03-04T20:00-10:00',
  ],
  [
    'east to the next day',
    'America/Los_Angeles',
    '2027-03-04T20:00-08:00',
    'Europe/Berlin',
    '2027-03-05T18:00+01:00',
    'checkIn',
  ],
])('whoever checks in and flies %s', async (_, there, before, here, after, opens?: string) => {
  vi.stubEnv('TZ', there)
  setNow(Date.parse(before))
  const { store, platform } = await createTestApp()
  const { getState } = store
  platform.flags.updateWellnessInteractions(getState().auth.userId ?? 0, { lastWellnessOpenDate: now() })
  vi.stubEnv('TZ', here)
  setNow(Date.parse(after))
  expect(firstPageOf(getState(), platform.flags)).toBe(opens)
})

test('the recap of a campaign that has just ended comes first, once', async () => {
  const { store, platform } = await createTestApp()
  const state = store.getState()
  const userId = state.auth.userId ?? 0
  const first = (daysAgo: number, accountAge = 90, id = 1) => {
    const end = now() - daysAgo * day
    const previous = { id, start: end - 28 * day, end } as Campaign
    const user = { ...signedIn(state), createdAt: now() - accountAge * day }
    const campaign = { ...state.campaign, teams: { 1: { previous, results: {} } } }
    return firstPageOf({ ...state, campaign, users: { [userId]: user } }, platform.flags)
  }
  expect(first(3)).toBe('recap')
  expect(first(9)).toBe('checkIn')
  expect(first(3, 1)).toBe('checkIn')
  platform.flags.hide('showCampaignRecap', `${userId}/1`)
  expect(first(3)).toBe('checkIn')
  expect(first(3, 90, 2)).toBe('recap')
})

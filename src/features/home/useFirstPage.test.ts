import { expect, test } from 'vitest'
import { now } from '../../lib/now'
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

test('the recap of a campaign that has just ended comes first, once', async () => {
  const { store, platform } = await createTestApp()
  const state = store.getState()
  const userId = state.auth.userId ?? 0
  const first = (daysAgo: number, accountAge = 90) => {
    const end = now() - daysAgo * day
    const previous = { id: 1, start: end - 28 * day, end } as Campaign
    const user = { ...signedIn(state), createdAt: now() - accountAge * day }
    const campaign = { ...state.campaign, teams: { 1: { previous, results: {} } } }
    return firstPageOf({ ...state, campaign, users: { [userId]: user } }, platform.flags)
  }
  expect(first(3)).toBe('recap')
  expect(first(9)).toBe('checkIn')
  expect(first(3, 1)).toBe('checkIn')
  platform.flags.hide('showCampaignRecap', userId)
  expect(first(3)).toBe('checkIn')
})

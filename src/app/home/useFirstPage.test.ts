/*
 * Runs firstPageOf on a copied state and the test platform's flags, moving the date of the last
 * check-in between the calls.
 */
import { expect, test } from 'vitest'
import { now } from '../../lib/now'
import { createTestApp } from '../../testing/app'
import { firstPageOf } from './useFirstPage'

test('the check-in opens once a day, and not over a schedule that was just made', async () => {
  const { store, platform } = await createTestApp()
  const state = store.getState()
  const first = (didCreateSchedule = false) =>
    firstPageOf({ ...state, calendar: { ...state.calendar, didCreateSchedule } }, platform.flags)
  const opened = (lastWellnessOpenDate: number) =>
    platform.flags.updateWellnessInteractions(state.auth.user?.id ?? 0, { lastWellnessOpenDate })

  expect(first()).toBe('checkIn')
  // The schedule wins although the check-in is still due, because firstPageOf looks at
  // didCreateSchedule before it reads the flags.
  expect(first(true)).toBe('calendar')
  opened(now() - 24 * 60 * 60 * 1000)
  expect(first()).toBe('checkIn')
  opened(now())
  expect(first()).toBeUndefined()
})

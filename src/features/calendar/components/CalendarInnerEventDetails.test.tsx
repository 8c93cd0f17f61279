// @vitest-environment jsdom
import { act, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { now } from '../../../lib/now'
import { day } from '../../../lib/spans'
import { Page, route } from '../../../navigation'
import { createTestApp } from '../../../testing/app'
import { drawApp } from '../../../testing/drawApp'
import { aCalendarEntry } from '../../../testing/records'
import { CalendarInnerEventDetails } from './CalendarInnerEventDetails'

test.each([
  ['PARENT', 1],
  ['SUPPORTER', 0],
] as const)('the results of a past event are offered to whoever is shown them: %s', async (role, count) => {
  const app = await createTestApp(role)
  const entry = aCalendarEntry({ title: '2k Test', start: now() - day, end: now() - day, workoutSpecId: 5 })
  const calendar = route('CalendarRoute')
  app.pages.add([
    new Page(calendar, async () => ({ default: () => <CalendarInnerEventDetails entry={entry} /> })),
  ])
  const navigation = await drawApp(app)
  await act(async () => void navigation.push(calendar))
  await screen.findByText('2k Test')
  expect(screen.queryAllByText('See Results')).toHaveLength(count)
})

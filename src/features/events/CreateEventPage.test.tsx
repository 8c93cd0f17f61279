// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { now } from '../../lib/now'
import { createTestApp } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { CreateEvent } from '../calendar/calendarOperations'
import './CalendarEventPage' // Loaded before the test's time counts.
import './CreateEventPage'
import { infoFrom, newEvent, setRepeats } from './eventForm'
import { CalendarEventRoute, CreateEventRoute } from './eventsRoutes'

test('an event’s form asks before it goes, also when only the workout was changed, and changes that event', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const spec = { activity: 'rowingMachine', workoutType: 'singleDistance', meters: 2000 } as const
  const { entries } = await store.dispatch(CreateEvent({ info: infoFrom(newEvent(1, now())), spec })).unwrap()
  const navigation = await drawApp(app)
  await app.pages.of(CreateEventRoute).load()
  await act(async () => void navigation.push(CreateEventRoute, { calendarEntryId: entries[0]?.id }))
  await userEvent.click(await screen.findByRole('button', { name: 'Remove workout' }))
  await act(async () => void navigation.back())
  await userEvent.click(await screen.findByRole('button', { name: 'Cancel' }))
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull())

  await userEvent.type(screen.getByLabelText('Location'), 'Lake')
  await userEvent.click(screen.getByRole('button', { name: 'Update Event' }))
  const stored = () =>
    backend.tables.calendarEntries.all().map((event) => [event.location, event.workoutSpecId])
  await waitFor(() => expect(stored()).toEqual([['Lake', undefined]]))
})

test('a practice that is deleted alone leaves those that follow', async () => {
  const app = await createTestApp()
  const info = infoFrom(setRepeats(newEvent(1, now()), true))
  const { entries } = await app.store.dispatch(CreateEvent({ info })).unwrap()
  const navigation = await drawApp(app)
  await app.pages.of(CalendarEventRoute).load()
  void navigation.push(CalendarEventRoute, { calendarId: entries[1]?.id ?? 0 })
  for (const name of ['Delete', 'Confirm']) await userEvent.click(await screen.findByRole('button', { name }))
  const left = () => app.backend.tables.calendarEntries.all().map(({ id }) => id)
  await waitFor(() => expect(left()).toEqual([entries[0]?.id, entries[2]?.id, entries[3]?.id]))
})

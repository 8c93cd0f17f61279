// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { act, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { Availability_Type, AvailabilitySchema } from '../../../protocol/gen/halvex/app/v3/availabilities_pb'
import { now } from '../../lib/now'
import { createTestApp, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { CreateEvent } from '../calendar/calendarOperations'
import { GetNotificationSuccessful } from '../notifications/notificationsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import './CalendarEventPage' // Loaded before the test's time counts.
import { infoFrom, newEvent } from './eventForm'
import { CalendarEventRoute } from './eventsRoutes'

test('a coach marks who comes, as fast as they can press, and nobody’s row moves meanwhile', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const [ben, cem] = [backend.add('Ben'), backend.add('Cem')]
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const { entries } = await store.dispatch(CreateEvent({ info: infoFrom(newEvent(1, now())) })).unwrap()
  const calendarId = entries[0]?.id ?? 0

  const navigation = await drawApp(app)
  await app.pages.of(CalendarEventRoute).load()
  void navigation.push(CalendarEventRoute, { calendarId })
  const press = (name: string) => act(async () => screen.getByRole('button', { name }).click())
  const marks = () =>
    screen.getAllByRole('button', { name: /: / }).map((mark) => mark.getAttribute('aria-label'))
  const stored = () => backend.tables.availabilities.all().map(({ uid, type }) => [uid, type])
  await screen.findByRole('button', { name: 'Cem: No answer' })

  await press('Cem: No answer')
  await press('Cem: Yes')
  // Ben has answered on his phone, of which this device hasn't heard.
  const { AVAILABLE, UNAVAILABLE } = Availability_Type
  const his = { id: backend.tables.availabilities.nextId(), uid: ben.uid, calendarId, type: UNAVAILABLE }
  backend.tables.availabilities.put(his.id, create(AvailabilitySchema, his))
  await press('Ben: No answer')
  const marked = ['Ann: Yes', 'Ben: Yes', 'Cem: No']
  expect(marks()).toEqual(marked)
  await waitFor(() =>
    expect(stored().toSorted()).toEqual([
      [1, AVAILABLE],
      [ben.uid, AVAILABLE],
      [cem.uid, UNAVAILABLE],
    ]),
  )
  await settled(store)
  expect(marks()).toEqual(marked)

  // Both RSVP themselves, and the coach hears of each: the next press starts from there.
  const data = { runtimeType: 'availability', calendarId, availabilityId: 2, type: 'unavailable' } as const
  const told = { uid: 1, read: false, title: 'Ben', body: '', type: 'availability', data } as const
  for (const [id, type, shown] of [
    [ben.uid, UNAVAILABLE, ['Ann: Yes', 'Ben: No', 'Cem: No']],
    [cem.uid, AVAILABLE, ['Ann: Yes', 'Ben: No', 'Cem: Yes']],
  ] as const) {
    const [rsvp] = backend.tables.availabilities.by('uid', id)
    if (rsvp) backend.tables.availabilities.put(rsvp.id ?? 0, { ...rsvp, type })
    store.dispatch(GetNotificationSuccessful({ ...told, id, createdAt: now(), updatedAt: now() }))
    await waitFor(() => expect(marks()).toEqual(shown))
  }

  await press('Athlete')
  await press('RSVP')
  expect(marks()).toEqual(['Ann: Yes', 'Cem: Yes', 'Ben: No'])

  // Deleted meanwhile, on another device: what can't be saved shows as it was.
  backend.tables.calendarEntries.delete(calendarId)
  const seen: unknown[] = []
  new MutationObserver(() => seen.push(...marks())).observe(document, { subtree: true, attributes: true })
  await press('Ann: Yes')
  await waitFor(() => expect(marks()).toContain('Ann: Yes'))
  expect(seen).toContain('Ann: No')
})

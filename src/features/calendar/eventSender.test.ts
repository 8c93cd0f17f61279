import { afterAll, beforeEach, expect, test } from 'vitest'
import { timeOf } from '../../../backend/dates'
import { now, setNow } from '../../lib/now'
import { endOfItsDay } from '../../lib/series'
import { day, hour, minute } from '../../lib/spans'
import { createTestApp, loseAnswers } from '../../testing/app'
import { newEvent } from '../events/eventForm'
import { takeStoredFiles } from '../files/filesOperations'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import type { CalendarEntryInfo } from './calendarEntryInfo'
import { CreateEvent, UpdateEvent } from './calendarOperations'

// Weeks in which no clocks change.
const setClock = () => setNow(Date.UTC(2027, 0, 12, 12))
setClock()
beforeEach(setClock)
afterAll(() => setNow())

/** A practice, and a form that was opened for it, perhaps after it was moved by itself. */
async function openForm(changes: Partial<CalendarEntryInfo>, moved?: Partial<CalendarEntryInfo>) {
  const { store, backend } = await createTestApp()
  const event = { ...newEvent(1), title: 'Practice', ...changes }
  let [entry] = (await store.dispatch(CreateEvent({ info: event })).unwrap()).entries
  if (entry && moved) {
    const change = { before: { entry }, info: { ...event, id: entry.id, ...moved } }
    entry = (await store.dispatch(UpdateEvent(change)).unwrap()).entries[0]
  }
  if (!entry) throw new Error('There is no event')
  const before = { entry }
  const info = { ...event, ...moved, id: entry.id, until: entry.until }
  setNow(now() + minute)
  function save(changes: Partial<CalendarEntryInfo>, reach?: 'current' | 'currentAndFollowing') {
    const form = { info: { ...info, ...changes }, before, reach }
    const of = { id: 'form', parent: 'event', type: 'update', groupId: 1, files: [] } as const
    const submission = newSubmission({ ...of, parentId: entry?.id, info: form })
    return store.dispatch(EnqueueOperation({ submission, isFormOpen: () => true }))
  }
  return { store, backend, before, info, save }
}

test('a change that is corrected after a lost answer takes nothing back that others have changed', async () => {
  const { store, backend, before, info, save } = await openForm({})
  const media = store.dispatch(takeStoredFiles(['boat']))
  await store.dispatch(UpdateEvent({ before, info: { ...info, location: 'Lake', media } })).unwrap()
  const hear = loseAnswers(backend)
  await save({ title: 'Raec' })
  hear()
  await save({ title: 'Race' })
  expect(store.getState().calendar.calendarEntries[info.id]).toMatchObject({
    title: 'Race',
    location: 'Lake',
    media: ['boat'],
  })
})

const { start, end, timezone } = newEvent(1)
const until = endOfItsDay({ start: start + 14 * day, end, timezone })
const [single, weekly] = [{ until: undefined }, { until }]
const later = { title: 'Row', start: start + hour, end: end + hour }

type Change = Parameters<Awaited<ReturnType<typeof openForm>>['save']>

/** Whether the first change arrives, and the events in the end: their ids and titles, and how much later each begins. */
test.each<[string, object, first: Change, isReached: boolean, second: Change, events: readonly string[]]>([
  [
    'one event, then for all',
    weekly,
    [later, 'current'],
    true,
    [later, 'currentAndFollowing'],
    ['1 Row +1', '2 Row +1', '3 Row +1'],
  ],
  [
    'all events, then for one',
    weekly,
    [later, 'currentAndFollowing'],
    true,
    [later, 'current'],
    ['1 Row +1', '2 Practice +0', '3 Practice +0'],
  ],
  [
    'a new series, then for a single event',
    single,
    [weekly, 'currentAndFollowing'],
    true,
    [later, 'current'],
    ['1 Row +1'],
  ],
  [
    'the end of its series, then for another title',
    weekly,
    [single, 'currentAndFollowing'],
    false,
    [{ title: 'Row' }, 'currentAndFollowing'],
    ['1 Row +0', '2 Row +0', '3 Row +0'],
  ],
])(
  'a change for %s, is stored as its form says last, though an answer was lost',
  async (_, event, first, isReached, second, events) => {
    const { backend, save } = await openForm(event)
    const hear = loseAnswers(backend, isReached)
    await save(...first)
    hear()
    await save(...second)
    const weeks = (time: number) => Math.round((time - start) / (7 * day)) * 7 * day
    const shown = backend.tables.calendarEntries.all().map((entry) => {
      const by = timeOf(entry.start) - start
      return `${entry.id} ${entry.title} +${(by - weeks(timeOf(entry.start))) / hour}`
    })
    expect(shown).toEqual(events)
  },
)

test('a moved week that seemed to be changed for all, and is renamed by itself instead, leaves all at their times', async () => {
  const moved = { start: start + day, end: end + day }
  const { backend, save } = await openForm(weekly, moved)
  const hear = loseAnswers(backend)
  await save({ start: moved.start + hour, end: moved.end + hour }, 'currentAndFollowing')
  hear()
  await save({ title: 'Row' }, 'current')
  const events = backend.tables.calendarEntries.all()
  expect(events.map((entry) => (timeOf(entry.start) - start) / day)).toEqual([1, 7, 14])
})

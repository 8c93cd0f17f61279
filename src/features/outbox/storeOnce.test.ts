import { expect, test, vi } from 'vitest'
import { day, hour } from '../../lib/spans'
import { unreachable } from '../../lib/unreachable'
import { createTestApp, loseAnswers } from '../../testing/app'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { CreateEvent } from '../calendar/calendarOperations'
import { newEvent } from '../events/eventForm'
import { CreateNote, UpdateNote } from '../notes/notesOperations'
import { EnqueueOperation, type GivenSubmission, newSubmission } from './outboxOperations'

type Parent = GivenSubmission['parent']
type Table = 'calendarEntries' | 'notes' | 'squads' | 'chats'

const event = { ...newEvent(1), title: 'Practice' }
const weekly = { ...event, until: event.start + 15 * day }
const later = { start: event.start + hour, end: event.end + hour }
const erg = { activity: 'rowingMachine', workoutType: 'singleTime' }
const note = (text: string) => ({
  owner: { groupId: 1, userId: 1 },
  info: { note: text, isCoachOnly: true },
})
const color = '0D53AD'

/** By parent: what a form makes, how it is corrected, and the records that there are in the end. */
const corrections: Readonly<
  Record<string, readonly [Parent, first: object, second: object, Table, records: readonly object[]]>
> = {
  'an event': [
    'event',
    { info: event },
    { info: { ...event, location: 'Lake' } },
    'calendarEntries',
    [{ title: 'Practice', location: 'Lake' }],
  ],
  'a series': [
    'event',
    { info: weekly },
    { info: { ...weekly, ...later, title: 'Row' } },
    'calendarEntries',
    [{ title: 'Row' }, { title: 'Row' }, { title: 'Row' }],
  ],
  'an event that is to repeat after all': [
    'event',
    { info: event },
    { info: weekly },
    'calendarEntries',
    [{}, {}, {}],
  ],
  'a series of which the first event alone has a workout': [
    'event',
    { info: weekly, spec: { ...erg, workingSeconds: 600 }, reach: 'current' },
    { info: weekly, spec: { ...erg, workingSeconds: 1200 }, reach: 'current' },
    'calendarEntries',
    [{ workoutSpecId: expect.any(Number) }, { workoutSpecId: undefined }, { workoutSpecId: undefined }],
  ],
  'a schedule': [
    'schedule',
    { schedule: 'Monday and Friday 6 AM' },
    { schedule: 'Monday 6:30 AM' },
    'calendarEntries',
    Array.from({ length: 26 }, () => ({ title: 'Practice' })),
  ],
  'a note': [
    'note',
    note('Longer'),
    note('Longer at the finish'),
    'notes',
    [{ note: 'Longer at the finish' }],
  ],
  'a squad': [
    'squad',
    { groupId: 1, name: 'Novises', color },
    { groupId: 1, name: 'Novices', color },
    'squads',
    [{ name: 'Novices' }],
  ],
  'a chat': [
    'chat',
    { groupId: 1, name: 'Eigth', users: [2, 3] },
    { groupId: 1, name: 'Eight', users: [3, 4] },
    'chats',
    // A team has three by itself.
    [{}, {}, {}, { name: 'Eight', users: [1, 3, 4] }],
  ],
}

test.concurrent.each(Object.entries(corrections))(
  'there is one of %s that was corrected after a lost answer',
  async (_, [parent, first, second, table, records]) => {
    const { store, backend } = await createTestApp()
    for (const name of ['Bea', 'Cem', 'Dan']) backend.add(name)
    async function submit(info: object) {
      const given = { id: 'form', parent, type: 'create', groupId: 1, info, files: [] } as GivenSubmission
      const result = await store.dispatch(
        EnqueueOperation({ submission: newSubmission(given), isFormOpen: () => true }),
      )
      return EnqueueOperation.fulfilled.match(result)
    }
    const hear = loseAnswers(backend)
    expect(await submit(first)).toBe(false)
    hear()
    const reach = loseAnswers(backend, false)
    expect(await submit(second)).toBe(false)
    reach()
    expect(await submit(second)).toBe(true)
    expect(backend.tables[table].all()).toMatchObject(records)
  },
)

test.concurrent.each([
  ['create', false],
  ['update', true],
] as const)(
  'whoever returns to the first words after two lost answers has these (%s)',
  async (type, isReached) => {
    const { store, backend } = await createTestApp()
    const stored = type === 'update' ? await store.dispatch(CreateNote(note('Long'))).unwrap() : undefined
    const save = (text: string) => {
      const info = { ...note(text), ...(stored && { stored }) }
      const given = { id: 'form', parent: 'note', type, groupId: 1, info, files: [] } as const
      return store.dispatch(EnqueueOperation({ submission: newSubmission(given), isFormOpen: () => true }))
    }
    for (const [text, isHeard] of [
      ['Longer', isReached],
      ['Shorter', true],
    ] as const) {
      const hear = loseAnswers(backend, isHeard)
      await save(text)
      hear()
    }
    await save('Longer')
    expect(backend.tables.notes.all()).toMatchObject([{ note: 'Longer' }])
  },
)

test.concurrent('a new record has the last words of its form, also when the change of what an earlier try has made is lost, too', async () => {
  const { store, backend } = await createTestApp()
  const save = (text: string) => {
    const given = {
      id: 'form',
      parent: 'note',
      type: 'create',
      groupId: 1,
      info: note(text),
      files: [],
    } as const
    return store.dispatch(EnqueueOperation({ submission: newSubmission(given), isFormOpen: () => true }))
  }
  const hear = loseAnswers(backend)
  await save('Longer')
  hear()
  const { unary } = backend.transport
  const calls = vi.spyOn(backend.transport, 'unary').mockImplementationOnce(unary)
  calls.mockImplementation(async (...call) => {
    await unary(...call)
    throw unreachable()
  })
  await save('Shorter')
  calls.mockRestore()
  expect(backend.tables.notes.all()).toMatchObject([{ note: 'Shorter' }])
  await save('Longer')
  expect(backend.tables.notes.all()).toMatchObject([{ note: 'Longer' }])
})

test.concurrent('a change whose answer was lost can be taken back, and nothing else with it', async () => {
  const { store, backend } = await createTestApp()
  const { owner, info } = note('Longer')
  const stored = await store.dispatch(CreateNote({ owner, info })).unwrap()
  const save = (text: string) => {
    const change = { ...note(text), stored }
    const given = { id: 'form', parent: 'note', type: 'update', groupId: 1, info: change, files: [] } as const
    return store.dispatch(EnqueueOperation({ submission: newSubmission(given), isFormOpen: () => true }))
  }
  // Meanwhile it is shown to its athlete, on another device.
  await store.dispatch(UpdateNote({ note: stored, info: { ...info, isCoachOnly: false } })).unwrap()
  const hear = loseAnswers(backend)
  await save('Shorter')
  hear()
  expect(backend.tables.notes.all()).toMatchObject([{ note: 'Shorter' }])
  await save('Longer')
  expect(backend.tables.notes.all()).toMatchObject([{ note: 'Longer', isCoachOnly: false }])
})

test.concurrent('an event has the last words of its form, also when the line breaks between the first ones and those', async () => {
  const { store, backend } = await createTestApp()
  const created = await store.dispatch(CreateEvent({ info: event })).unwrap()
  const [entry] = created.entries as [CalendarEntry]
  const save = (title: string) => {
    const info = { info: { ...event, id: entry.id, title }, before: { entry } }
    const given = { id: 'form', parent: 'event', type: 'update', groupId: 1, info, files: [] } as const
    return store.dispatch(EnqueueOperation({ submission: newSubmission(given), isFormOpen: () => true }))
  }
  const hear = loseAnswers(backend)
  await save('Row')
  hear()
  const { unary } = backend.transport
  const calls = vi
    .spyOn(backend.transport, 'unary')
    .mockImplementationOnce(unary)
    .mockRejectedValue(unreachable())
  await save('Long Row')
  calls.mockRestore()
  await save('Long Row')
  expect(backend.tables.calendarEntries.all()).toMatchObject([{ title: 'Long Row' }])
})

import { expect, test } from 'vitest'
import { endOfItsDay } from '../../lib/series'
import { day } from '../../lib/spans'
import { createTestApp } from '../../testing/app'
import { newEvent } from '../events/eventForm'
import { eventTexts } from './calendarEntry'
import { CreateEvent, UpdateEvent } from './calendarOperations'

const event = { ...newEvent(1), title: 'Practice' }
const until = endOfItsDay({ ...event, start: event.start + 14 * day })
const textsOf = (text: string | undefined) =>
  Object.fromEntries(eventTexts.map((name) => [name, text && `${text} ${name}`]))

// Each of these has requests of its own, which all must know a new text.
test.each([
  ['an event', { ...event, until: undefined }, false],
  ['a series', { ...event, until }, false],
  ['an event with its workout', { ...event, until: undefined }, true],
  ['a series with its workouts', { ...event, until }, true],
])(
  'all that people write about %s arrives, also when it is changed or taken out',
  async (_, given, isPlanned) => {
    const { store } = await createTestApp()
    const planOf = (meters: number) =>
      isPlanned ? { spec: { activity: 'running', workoutType: 'singleDistance', meters } as const } : {}
    const info = { ...given, ...textsOf('First') }
    const { entries, specs } = await store.dispatch(CreateEvent({ info, ...planOf(5000) })).unwrap()
    expect(entries).toMatchObject(entries.map(() => textsOf('First')))

    const [entry] = entries
    if (!entry) throw new Error('There is no event')
    const before = { entry, spec: specs[0] }
    const reach = given.until ? 'currentAndFollowing' : 'current'
    for (const text of ['Second', undefined]) {
      const changed = { ...info, ...textsOf(text), id: entry.id }
      const form = { before, info: changed, reach, ...planOf(6000) } as const
      const saved = await store.dispatch(UpdateEvent(form)).unwrap()
      expect(saved.entries).toMatchObject(entries.map(() => textsOf(text)))
    }
  },
)

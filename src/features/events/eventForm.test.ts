import { format } from 'date-fns'
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { setNow } from '../../lib/now'
import type { CalendarEntry, RecurringOption } from '../calendar/calendarEntry'
import {
  copyOf,
  type EventForm,
  endOn,
  eventFrom,
  generateTitle,
  infoFrom,
  isSameEvent,
  isValid,
  newEvent,
  seriesNote,
  setEndDate,
  setEndTime,
  setRepeats,
  setStartDate,
  setStartTime,
  setWholeDays,
} from './eventForm'
import { reachOf } from './eventReach'

// Berlin's clocks go forward on 28 March 2027.
vi.stubEnv('TZ', 'Europe/Berlin')
afterAll(() => void vi.unstubAllEnvs())
afterEach(() => setNow())

const at = (month: number, day: number, hours = 0, minutes = 0, seconds = 0) =>
  new Date(2027, month - 1, day, hours, minutes, seconds).getTime()
const endOf = (month: number, day: number) => at(month, day, 23, 59, 59)

const text = (time: number) => format(time, time % 60_000 ? 'M/d H:mm:ss' : 'M/d H:mm')
const times = ({ start, end, until }: Pick<EventForm, 'start' | 'end' | 'until'>) =>
  `${text(start)} - ${text(end)}${until === undefined ? '' : `, until ${text(until)}`}`

/** On a Tuesday, from 10 to 12. */
const event: EventForm = {
  id: -1,
  groupId: 1,
  title: '',
  start: at(3, 16, 10),
  end: at(3, 16, 12),
  media: [],
  mentions: [],
  timezone: 'Europe/Berlin',
  isWholeDays: false,
}
const series = { ...event, until: endOf(4, 6) }
const camp = { ...event, isWholeDays: true, start: at(5, 5, 10), end: at(5, 7, 11) }
const night = { ...event, start: at(3, 16, 22), end: at(3, 17, 1) }

test.each([
  [at(3, 16, 14, 20), undefined, '3/16 15:00 - 3/16 16:00'],
  [at(3, 16, 14), undefined, '3/16 15:00 - 3/16 16:00'],
  [at(3, 16, 23, 30), undefined, '3/17 0:00 - 3/17 1:00'],
  [at(3, 16, 9, 45), at(3, 20), '3/20 10:00 - 3/20 11:00'],
])('a new event takes the next full hour (%#)', (time, day, expected) => {
  setNow(time)
  expect(times(newEvent(1, day))).toBe(expected)
})

test.each<[string, EventForm, string]>([
  ['every week keeps the times', setRepeats(event, true), '3/16 10:00 - 3/16 12:00, until 4/6 23:59:59'],
  ['every week instead of whole days', setRepeats(camp, true), '5/5 10:00 - 5/5 11:00, until 5/26 23:59:59'],
  [
    'every week from midnight',
    setRepeats({ ...event, start: at(3, 16), end: at(3, 16, 1) }, true),
    '3/16 9:00 - 3/16 10:00, until 4/6 23:59:59',
  ],
  ['whole days instead of every week', setWholeDays(series, true), '3/16 10:00 - 3/16 12:00'],
  ['a single hour again', setWholeDays(camp, false), '5/5 10:00 - 5/5 11:00'],
  ['another day, over a clock change', setStartDate(event, at(3, 30)), '3/30 10:00 - 3/30 12:00'],
  ['another day, until after midnight', setStartDate(night, at(3, 20)), '3/20 22:00 - 3/21 1:00'],
  [
    'close to the end of its series',
    setStartDate(series, at(4, 3)),
    '4/3 10:00 - 4/3 12:00, until 4/10 23:59:59',
  ],
  [
    'a stored series, with its last day',
    setStartDate({ ...series, id: 7 }, at(3, 18)),
    '3/18 10:00 - 3/18 12:00, until 4/8 23:59:59',
  ],
  ['whole days from another one on', setStartDate(camp, at(5, 6)), '5/6 10:00 - 5/7 11:00'],
  ['whole days from after their end on', setStartDate(camp, at(5, 9)), '5/9 10:00 - 5/11 11:00'],
  ['whole days to before their start', setEndDate(camp, at(5, 3)), '5/2 0:00 - 5/3 11:00'],
  ['one whole day', setEndDate(camp, at(5, 5)), '5/5 10:00 - 5/5 11:00'],
  ['a later start', setStartTime(event, at(3, 16, 11, 30)), '3/16 11:30 - 3/16 13:30'],
  ['a later end', setEndTime(event, at(3, 16, 13)), '3/16 10:00 - 3/16 13:00'],
  ['an end before the start', setEndTime(event, at(3, 16, 9, 30)), '3/16 7:30 - 3/16 9:30'],
  [
    'an end after midnight',
    setEndTime({ ...night, end: at(3, 16, 23) }, at(3, 16, 0, 30)),
    '3/16 22:00 - 3/17 0:30',
  ],
  [
    'an end in the next morning',
    setEndTime({ ...event, start: at(3, 16, 19), end: at(3, 16, 20) }, at(3, 16, 6)),
    '3/16 5:00 - 3/16 6:00',
  ],
  ['an end before midnight again', setEndTime(night, at(3, 17, 23)), '3/16 22:00 - 3/16 23:00'],
])('times follow each other: %s', (_, changed, expected) => {
  expect(times(changed)).toBe(expected)
  expect(isValid(changed)).toBe(true)
})

test.each<[string, Partial<EventForm>, boolean]>([
  ['ends as it starts', { end: event.start }, false],
  ['repeats until its own day', { until: at(3, 16) }, true],
  ['repeats until the day before', { until: endOf(3, 15) }, false],
  ['takes a whole day', { end: at(3, 16, 8), isWholeDays: true }, true],
])('an event that %s can be saved: %#', (_, changes, expected) => {
  expect(isValid({ ...event, ...changes })).toBe(expected)
})

test('a series is told by its weeks', () => {
  expect(seriesNote(series)).toBe('Every Tuesday until April 6.\nCreates 4 events.')
  expect(seriesNote(endOn(series, new Date(2033, 0, 15).getTime()))).toContain('January 15, 2033.')
  const ending = { ...event, id: 7, until: endOf(3, 16) }
  expect(seriesNote(ending)).toBe('Every Tuesday until March 16.\nEdits 1 event.')
})

test('a week that was moved by itself tells of its series until it has another time for all', () => {
  const usual = { start: event.start, end: event.end }
  const moved = eventFrom(
    { ...entry, start: at(3, 19, 17), end: at(3, 19, 18), until: endOf(4, 9), usual },
    [],
  )
  expect(seriesNote(moved)).toBe('Every Tuesday until April 6.\nEdits 4 events.')
  expect(times(endOn(moved, at(4, 13)))).toBe('3/19 17:00 - 3/19 18:00, until 4/16 23:59:59')
  expect(seriesNote(setStartTime(moved, at(3, 19, 16)))).toBe('Every Friday until April 9.\nEdits 4 events.')
})

test('an event without a title goes by its time and sport', () => {
  const titleAt = (hours: number, minutes = 0) =>
    generateTitle({ ...event, start: at(3, 16, hours, minutes) })
  expect([titleAt(11, 59), titleAt(12), titleAt(17), titleAt(20)]).toEqual([
    'Morning Practice',
    'Afternoon Practice',
    'Evening Practice',
    'Night Practice',
  ])
  expect(infoFrom({ ...event, title: ' ' }, 'rowingOnWater').title).toBe('Morning Row')
  const { title, ...info } = infoFrom(camp)
  expect([title, times(info)]).toEqual(['Practice', '5/5 0:00 - 5/7 23:59:59'])
})

const entry: CalendarEntry = {
  ...event,
  id: 7,
  parentId: 3,
  until: series.until,
  timezone: 'Europe/Berlin',
  uid: 1,
  createdAt: 0,
  updatedAt: 0,
}

const last = { ...entry, until: endOf(3, 16) }
const single = { ...entry, parentId: undefined, until: undefined }
const [alone, following] = ['current', 'currentAndFollowing'] as const

test.each<[string, EventForm, CalendarEntry | undefined, readonly RecurringOption[]]>([
  ['a new series', series, undefined, [following]],
  ['an event that repeats from now on', { ...series, id: 7 }, single, [following]],
  ['one of a series', { ...series, id: 7, title: 'Row' }, entry, [alone, following]],
  [
    'one that moves with its series',
    setStartDate({ ...series, id: 7 }, at(3, 18)),
    entry,
    [alone, following],
  ],
  ['one that no longer repeats', { ...event, id: 7 }, entry, [alone, following]],
  ['a series that goes on longer', { ...series, id: 7, until: endOf(4, 13) }, entry, [following]],
  ['a series that is to end here', { ...event, id: 7, until: endOf(3, 16) }, entry, [following]],
  ['the last of a series', { ...event, id: 7, until: endOf(3, 16) }, last, [alone]],
  ['the last of a series, which no longer repeats', { ...event, id: 7 }, last, [alone]],
  ['the last of a series that goes on', { ...series, id: 7 }, last, [following]],
])('how far a change reaches: %s', (_, changed, stored, expected) => {
  const reach = reachOf(changed, stored, false)
  expect(typeof reach === 'string' ? [reach] : reach.options).toEqual(expected)
})

test('a form is unchanged when what was typed is gone again', () => {
  expect(isSameEvent({ ...event, notes: undefined }, event)).toBe(true)
  expect(isSameEvent({ ...event, media: ['photo'] }, event)).toBe(false)
})

test('a stored event of several whole days stays one, and a copy of a series is a single event', () => {
  const days = { ...entry, start: at(5, 5), end: endOf(5, 7), until: endOf(5, 30) }
  expect(eventFrom(days, []).isWholeDays).toBe(true)
  expect(copyOf(eventFrom(days, ['photo']))).toMatchObject({ id: -1, until: undefined, media: ['photo'] })
})

import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test } from 'vitest'
import {
  CalendarEntries,
  type CalendarEntry,
  type UpdateRecurringCalendarEntryRequestSchema,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import {
  Workout_Type,
  WorkoutSchema,
  WorkoutSpecSchema,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { setNow } from '../../src/lib/now'
import { clockOf, timeAt } from '../../src/lib/zonedTimes'
import { createTestBackend } from '../../src/testing/backend'
import { timeOf } from '../dates'
import { takeOver } from '../olderStores'
import { addWorkout } from '../services/workouts'

// Berlin's clocks go forward on 28 March 2027.
const timezone = 'Europe/Berlin'
const at = (month: number, day: number, hours = 0, minutes = 0, seconds = 0) =>
  timestampFromMs(timeAt(timezone, Date.UTC(2027, month - 1, day, hours, minutes, seconds)))
const endOf = (month: number, day: number) => at(month, day, 23, 59, 59)

afterEach(() => setNow())

type Reach = 'this' | 'following'
type Change = Omit<MessageInitShape<typeof UpdateRecurringCalendarEntryRequestSchema>, '$typeName'>
const pathsOf: Readonly<Record<string, string>> = { until: 'entry_until', addMedia: 'media' }

/** A team with a series: 50 minutes on Tuesdays at 6, in four weeks or only in the first one. */
async function startSeries(isPlannedWeekly = true) {
  setNow(Date.UTC(2027, 2, 10))
  const backend = await createTestBackend()
  const { token } = backend.add('Ann', 'COACH')
  const headers = { authorization: `Bearer ${token}` }
  const calendar = createClient(CalendarEntries, backend.transport)
  await calendar.createRecurringCalendarEntryWithWorkoutSpec(
    {
      groupId: 1,
      title: 'Row',
      location: 'Lake',
      timezone,
      start: at(3, 16, 6),
      end: at(3, 16, 7, 30),
      until: endOf(4, 6),
      workoutType: Workout_Type.SINGLE_TIME,
      workingSeconds: 3000,
      allEntries: isPlannedWeekly,
    },
    { headers },
  )
  const events = () =>
    [...backend.tables.calendarEntries.all()].sort((one, other) => timeOf(one.start) - timeOf(other.start))

  /** `3/16 6:00-7:30 Row, Lake, 50 min, until 4/6` */
  function shown(entry: CalendarEntry) {
    const { title, location, notes, start, end, until, media } = entry
    const clock = (time: typeof start) => new Date(clockOf(timezone, timeOf(time)))
    const day = (time: typeof start) => `${clock(time).getUTCMonth() + 1}/${clock(time).getUTCDate()}`
    const hours = [start, end].map((time) => clock(time).toISOString().slice(11, 16).replace(/^0/, ''))
    const plan = backend.tables.workoutSpecs.get(entry.workoutSpecId ?? 0)
    return [
      `${day(start)} ${hours.join('-')} ${title}`,
      location,
      ...(notes ? [notes] : []),
      ...media,
      ...(plan ? [`${(plan.workingSeconds ?? 0) / 60} min`] : []),
      ...(until ? [`until ${day(until)}`] : []),
    ].join(', ')
  }

  return {
    backend,
    ...backend,
    calendar,
    headers,
    events,
    shown: () => events().map(shown),
    /** Changes one of the events, counted from 0, as the app does. */
    async change(index: number, reach: Reach, fields: Change) {
      const { id } = events()[index] ?? {}
      const paths = Object.keys(fields).map((name) => pathsOf[name] ?? name)
      const request = { ...fields, id, groupId: 1, updateMask: { paths } }
      if (reach === 'this') await calendar.updateCalendarEntry(request, { headers })
      else await calendar.updateRecurringCalendarEntry(request, { headers })
    },
    async plan(index: number, reach: Reach, minutes: number) {
      const { id: calendarId } = events()[index] ?? {}
      const request = {
        calendarId,
        groupId: 1,
        specWorkoutType: Workout_Type.SINGLE_TIME,
        specWorkingSeconds: minutes * 60,
        updateMask: { paths: ['spec_workout_type', 'spec_working_seconds'] },
      }
      if (reach === 'this') await calendar.updateCalendarWorkout(request, { headers })
      else await calendar.updateRecurringCalendarEntryWithWorkoutSpec(request, { headers })
    },
    async remove(index: number, reach: Reach) {
      const request = { id: events()[index]?.id, groupId: 1 }
      if (reach === 'this') await calendar.deleteCalendarEntry(request, { headers })
      else await calendar.deleteRecurringCalendarEntries({ ...request, all: false }, { headers })
    },
  }
}

type Series = Awaited<ReturnType<typeof startSeries>>

const usual = '6:00-7:30 Row, Lake, 50 min, until'

test.each<[string, (series: Series) => Promise<void>, readonly string[]]>([
  [
    'made',
    async () => {},
    [`3/16 ${usual} 4/6`, `3/23 ${usual} 4/6`, `3/30 ${usual} 4/6`, `4/6 ${usual} 4/6`],
  ],
  [
    'one week changed by itself, then all moved to another place',
    async ({ change, plan }) => {
      await plan(1, 'this', 45)
      await change(1, 'this', { notes: 'Bring lights' })
      await change(2, 'this', { workoutSpecId: undefined })
      await change(3, 'this', { addMedia: ['photo'] })
      await change(0, 'following', { location: 'Pool' })
    },
    [
      '3/16 6:00-7:30 Row, Pool, 50 min, until 4/6',
      '3/23 6:00-7:30 Row, Pool, Bring lights, 45 min, until 4/6',
      '3/30 6:00-7:30 Row, Pool, until 4/6',
      '4/6 6:00-7:30 Row, Pool, photo, 50 min, until 4/6',
    ],
  ],
  [
    'moved to another day, over a change of the clocks, with its last day',
    ({ change }) => change(1, 'following', { start: at(3, 29, 6), end: at(3, 29, 7, 30) }),
    [`3/16 ${usual} 4/6`, `3/29 ${usual} 4/12`, `4/5 ${usual} 4/12`, `4/12 ${usual} 4/12`],
  ],
  [
    'shortened, then moved behind a change of the clocks as a whole',
    async ({ change }) => {
      await change(0, 'following', { until: endOf(3, 23) })
      await change(0, 'following', { start: at(3, 23, 6), end: at(3, 23, 7, 30) })
    },
    [`3/23 ${usual} 3/30`, `3/30 ${usual} 3/30`],
  ],
  [
    'one week moved by itself, then all an hour later and shorter',
    async ({ change }) => {
      await change(1, 'this', { start: at(3, 24, 17), end: at(3, 24, 19) })
      await change(0, 'following', { start: at(3, 16, 7), end: at(3, 16, 8) })
    },
    [
      '3/16 7:00-8:00 Row, Lake, 50 min, until 4/6',
      '3/24 18:00-19:00 Row, Lake, 50 min, until 4/7',
      '3/30 7:00-8:00 Row, Lake, 50 min, until 4/6',
      '4/6 7:00-8:00 Row, Lake, 50 min, until 4/6',
    ],
  ],
  [
    'one week moved by itself, and from there all to another hour',
    async ({ change }) => {
      await change(1, 'this', { start: at(3, 26, 17), end: at(3, 26, 18) })
      await change(1, 'following', { start: at(3, 26, 16), end: at(3, 26, 17) })
    },
    [
      `3/16 ${usual} 4/6`,
      ...['3/26', '4/2', '4/9'].map((day) => `${day} 16:00-17:00 Row, Lake, 50 min, until 4/9`),
    ],
  ],
  [
    'one week postponed past the next, and from there all to another hour',
    async ({ change }) => {
      await change(1, 'this', { start: at(3, 31, 17), end: at(3, 31, 18) })
      await change(2, 'following', { start: at(3, 31, 16), end: at(3, 31, 17) })
    },
    [
      `3/16 ${usual} 4/6`,
      `3/30 ${usual} 4/6`,
      ...['3/31', '4/7'].map((day) => `${day} 16:00-17:00 Row, Lake, 50 min, until 4/7`),
    ],
  ],
  [
    'one week moved by itself, and from there all renamed and prolonged',
    async ({ change }) => {
      await change(2, 'this', { start: at(4, 1, 17), end: at(4, 1, 18) })
      await change(2, 'following', { title: 'Race', until: endOf(4, 15) })
    },
    [
      `3/16 ${usual} 4/13`,
      `3/23 ${usual} 4/13`,
      '4/1 17:00-18:00 Race, Lake, 50 min, until 4/15',
      ...['4/6', '4/13'].map((day) => `${day} 6:00-7:30 Race, Lake, 50 min, until 4/13`),
    ],
  ],
  [
    'two weeks moved to the same time, one of them back again, then all an hour later',
    async ({ change }) => {
      for (const day of [23, 30])
        await change(day === 23 ? 1 : 2, 'this', { start: at(3, day, 17), end: at(3, day, 18, 30) })
      await change(2, 'this', { start: at(3, 30, 6), end: at(3, 30, 7, 30) })
      await change(3, 'this', { start: at(4, 6, 17), end: at(4, 6, 18, 30) })
      await change(0, 'following', { start: at(3, 16, 7), end: at(3, 16, 8, 30) })
    },
    ['3/16 7:00-8:30', '3/23 18:00-19:30', '3/30 7:00-8:30', '4/6 18:00-19:30'].map(
      (time) => `${time} Row, Lake, 50 min, until 4/6`,
    ),
  ],
  [
    'with another hour from its third week on, then with one for all',
    async ({ change }) => {
      await change(2, 'following', { start: at(3, 30, 5), end: at(3, 30, 6) })
      await change(0, 'following', { start: at(3, 16, 7), end: at(3, 16, 8) })
    },
    ['3/16', '3/23', '3/30', '4/6'].map((day) => `${day} 7:00-8:00 Row, Lake, 50 min, until 4/6`),
  ],
  [
    'with another hour from its third week on, then longer for all',
    async ({ change }) => {
      await change(2, 'following', { start: at(3, 30, 5), end: at(3, 30, 6, 30) })
      await change(0, 'following', { start: at(3, 16, 6), end: at(3, 16, 8) })
    },
    ['3/16 6:00-8:00', '3/23 6:00-8:00', '3/30 5:00-7:00', '4/6 5:00-7:00'].map(
      (time) => `${time} Row, Lake, 50 min, until 4/6`,
    ),
  ],
  [
    'of which an older store doesn’t say that one week was moved',
    async ({ backend, events, change }) => {
      const { calendarEntries } = backend.tables
      await change(1, 'this', { start: at(3, 24, 17), end: at(3, 24, 18, 30) })
      for (const entry of events())
        calendarEntries.put(entry.id ?? 0, { ...entry, usualStart: undefined, usualEnd: undefined })
      takeOver(backend)
      await change(0, 'following', { start: at(3, 16, 7), end: at(3, 16, 8, 30) })
      await change(1, 'following', { start: at(3, 24, 17), end: at(3, 24, 18, 30) })
    },
    [
      '3/16 7:00-8:30 Row, Lake, 50 min, until 4/6',
      ...['3/24', '3/31', '4/7'].map((day) => `${day} 17:00-18:30 Row, Lake, 50 min, until 4/7`),
    ],
  ],
  [
    'of which an older store doesn’t say that a week was moved after all had another hour, then prolonged from there',
    async ({ backend, events, change }) => {
      const { calendarEntries } = backend.tables
      await change(0, 'following', { until: endOf(4, 13) })
      await change(2, 'following', { start: at(3, 30, 17), end: at(3, 30, 18, 30) })
      await change(4, 'this', { start: at(4, 13, 18), end: at(4, 13, 19, 30) })
      for (const entry of events())
        calendarEntries.put(entry.id ?? 0, { ...entry, usualStart: undefined, usualEnd: undefined })
      takeOver(backend)
      await change(4, 'following', { until: endOf(4, 20) })
    },
    [
      ...['3/16 6:00-7:30', '3/23 6:00-7:30', '3/30 17:00-18:30', '4/6 17:00-18:30'],
      ...['4/13 18:00-19:30', '4/20 17:00-18:30'],
    ].map((time) => `${time} Row, Lake, 50 min, until 4/20`),
  ],
  [
    'the last one postponed, then all renamed',
    async ({ change }) => {
      await change(3, 'this', { start: at(4, 8, 6), end: at(4, 8, 7, 30) })
      await change(0, 'following', { title: 'Race' })
    },
    [
      ...['3/16', '3/23', '3/30'].map((day) => `${day} 6:00-7:30 Race, Lake, 50 min, until 4/6`),
      '4/8 6:00-7:30 Race, Lake, 50 min, until 4/8',
    ],
  ],
  [
    'shortened from its second week on',
    ({ change }) => change(1, 'following', { until: endOf(3, 29) }),
    [`3/16 ${usual} 3/29`, `3/23 ${usual} 3/29`],
  ],
  [
    'prolonged, without the week that was deleted',
    async ({ change, remove }) => {
      await remove(2, 'this')
      await change(1, 'following', { until: endOf(4, 15), location: 'Pool' })
    },
    [
      `3/16 ${usual} 4/15`,
      ...['3/23', '4/6', '4/13'].map((day) => `${day} 6:00-7:30 Row, Pool, 50 min, until 4/15`),
    ],
  ],
  [
    'its end set where it is earlier in the day, then moved to the evening and prolonged',
    async ({ change }) => {
      await change(0, 'following', { until: at(3, 23, 17, 59, 59) })
      await change(0, 'following', { start: at(3, 16, 18), end: at(3, 16, 19, 30) })
      await change(0, 'following', { until: endOf(3, 30) })
    },
    ['3/16', '3/23', '3/30'].map((day) => `${day} 18:00-19:30 Row, Lake, 50 min, until 3/30`),
  ],
  [
    'deleted from its third week on, then prolonged by a week',
    async ({ change, remove }) => {
      await remove(2, 'following')
      await change(1, 'following', { until: endOf(3, 30) })
    },
    [`3/16 ${usual} 3/30`, `3/23 ${usual} 3/30`, `3/30 ${usual} 3/30`],
  ],
  [
    'ended with its third week, which no longer repeats',
    ({ change }) => change(2, 'following', { until: undefined }),
    [`3/16 ${usual} 3/23`, `3/23 ${usual} 3/23`, '3/30 6:00-7:30 Row, Lake, 50 min'],
  ],
  [
    'its first week no longer a part of it, and then a series of its own',
    async ({ calendar, headers, events, change }) => {
      const id = events()[0]?.id
      await calendar.updateCalendarEntry({ id, updateMask: { paths: ['entry_until'] } }, { headers })
      await change(0, 'following', { until: endOf(3, 23), title: 'Run' })
      await change(0, 'following', { location: 'Park' })
    },
    [
      '3/16 6:00-7:30 Run, Park, 50 min, until 3/23',
      `3/23 ${usual} 4/6`,
      '3/23 6:00-7:30 Run, Park, 50 min, until 3/23',
      `3/30 ${usual} 4/6`,
      `4/6 ${usual} 4/6`,
    ],
  ],
  [
    'another workout from the second week on',
    ({ plan }) => plan(1, 'following', 60),
    [
      `3/16 ${usual} 4/6`,
      ...['3/23', '3/30', '4/6'].map((day) => `${day} 6:00-7:30 Row, Lake, 60 min, until 4/6`),
    ],
  ],
])('a series %s', async (_, history, expected) => {
  const series = await startSeries()
  await history(series)
  expect(series.shown()).toEqual(expected)
})

test('a workout is planned for the first event alone, if its series is told so', async () => {
  const { shown } = await startSeries(false)
  expect(shown().map((event) => event.includes('50 min'))).toEqual([true, false, false, false])
})

test('whoever makes a series comes in all its weeks, also in those that somebody else adds', async () => {
  const { tables, events, add, calendar } = await startSeries()
  const { token } = add('Cleo', 'CAPTAIN')
  await calendar.updateRecurringCalendarEntry(
    { id: events()[0]?.id, until: endOf(4, 20), updateMask: { paths: ['entry_until'] } },
    { headers: { authorization: `Bearer ${token}` } },
  )
  expect(events()).toHaveLength(6)
  expect(tables.availabilities.all().map(({ uid }) => uid)).toEqual(events().map(({ uid }) => uid))
})

test('what was trained at an event outlives it, but not who came', async () => {
  const { tables, events, remove, calendar, headers } = await startSeries()
  const [, second] = events()
  const { id: calendarId, workoutSpecId } = second ?? {}
  const logged = { uid: 1, activity: 1, workoutType: 1, calendarId, workoutSpecId, targetMetric: 199 }
  addWorkout(tables, create(WorkoutSchema, logged), [])
  expect(tables.availabilities.by('calendarId', second?.id)).toHaveLength(1)
  await remove(1, 'following')
  expect(tables.availabilities.all()).toHaveLength(1)
  const [workout] = tables.workouts.all()
  expect(workout?.uid).toBe(1)
  expect([workout?.calendarId, workout?.workoutSpecId, workout?.targetMetric]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
  await expect(calendar.getCalendarEvent({ id: second?.id }, { headers })).rejects.toThrow('[not_found]')
})

test('nobody plans for others than their own team, nor as its supporter, nor at impossible times', async () => {
  const { tables, calendar, headers, events, add } = await startSeries()
  const event = { groupId: 1, title: 'Tea', start: at(3, 16, 6), end: at(3, 16, 7) }
  const theirs = create(WorkoutSpecSchema, { id: 99, groupId: 2, name: 'Secret' })
  tables.workoutSpecs.put(99, theirs)
  const { id } = events()[0] ?? {}
  const updateMask = { paths: ['workoutSpecId'] }
  await expect(calendar.createCalendarEntry({ ...event, workoutSpecId: 99 }, { headers })).rejects.toThrow(
    'team',
  )
  await expect(
    calendar.updateCalendarWorkout({ calendarId: id, workoutSpecId: 99, updateMask }, { headers }),
  ).rejects.toThrow('team')
  const supporter = { headers: { authorization: `Bearer ${add('Sue', 'SUPPORTER').token}` } }
  await expect(calendar.createCalendarEntry(event, supporter)).rejects.toThrow('role')
  for (const [end, reason] of [
    [at(3, 16, 5), 'begun'],
    [timestampFromMs(Date.UTC(2029, 0)), 'year'],
  ] as const)
    await expect(calendar.createCalendarEntry({ ...event, end }, { headers })).rejects.toThrow(reason)
})

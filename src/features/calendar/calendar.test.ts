import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { timeOf } from '../../../backend/dates'
import { addDays, endOfDay, midnight, toCalendarDate } from '../../lib/dates'
import { setNow } from '../../lib/now'
import { hour } from '../../lib/spans'
import { createTestApp, holdCalls, settled, type TestApp } from '../../testing/app'
import { aWorkout } from '../../testing/records'
import { waitUntil } from '../../testing/waiting'
import { takeStoredFiles } from '../files/filesOperations'
import { CreateGroup } from '../groups/groupsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import { AddWorkouts } from '../workouts/workoutsOperations'
import { CreateAvailability, ListAvailability, UpdateAvailability } from './availabilitiesOperations'
import { infoOfAvailability } from './availability'
import type { CalendarEntry } from './calendarEntry'
import type { CalendarEntryInfo } from './calendarEntryInfo'
import { AssignWorkout, CreateEvent, DeleteCalendarEntry, GetEvent, UpdateEvent } from './calendarOperations'
import {
  isAuthorizedToEdit,
  selectAvailabilities,
  selectEventMembers,
  selectEventTile,
  selectWeeks,
} from './calendarSelectors'
import { ListCalendarEvents, ListMoreCalendarEvents, RefreshCalendarEvents } from './scheduleOperations'

// Berlin's clocks go forward on 28 March 2027.
vi.stubEnv('TZ', 'Europe/Berlin')
afterAll(() => void vi.unstubAllEnvs())

const at = (month: number, day: number, hours = 0, minutes = 0) =>
  new Date(2027, month - 1, day, hours, minutes).getTime()
const endOf = (month: number, day: number) => new Date(2027, month - 1, day, 23, 59, 59).getTime()

afterEach(() => setNow())

const practice: CalendarEntryInfo = {
  id: -1,
  groupId: 1,
  title: 'Practice',
  start: at(3, 16, 6),
  end: at(3, 16, 7, 30),
  media: [],
  mentions: [],
  timezone: 'Europe/Berlin',
}

async function start(role?: Parameters<typeof createTestApp>[0]) {
  const app = await createTestApp(role)
  setNow(at(3, 17, 12))
  const refresh = (anchorDate = at(3, 17)) =>
    app.store.dispatch(ListCalendarEvents({ groupId: 1, anchorDate })).unwrap()
  return { ...app, refresh }
}

/** Saves an event whose form was opened just now. */
function update({ store }: Pick<TestApp, 'store'>, form: Omit<Parameters<typeof UpdateEvent>[0], 'before'>) {
  const { calendarEntries, workoutSpecs } = store.getState().calendar
  const entry = calendarEntries[form.info.id]
  if (!entry) throw new Error('There is no event')
  const before = { entry, spec: workoutSpecs[entry.workoutSpecId ?? 0] }
  return store.dispatch(UpdateEvent({ before, ...form })).unwrap()
}

/** The list as a screen shows it: the days of each week. */
const shown = ({ store }: Pick<TestApp, 'store'>) =>
  selectWeeks(store.getState()).map(({ days }) =>
    days
      .map(({ date, events }) => {
        const titles = events.map(({ title, start }) => `${new Date(start).getHours()} ${title}`)
        return `${new Date(date).getMonth() + 1}/${new Date(date).getDate()} ${titles.join(', ')}`
      })
      .join('; '),
  )

test('a weekly series keeps its time of day, and changes and ends from any of its events on', async () => {
  const app = await start()
  const { store, refresh } = app
  const series = { ...practice, until: endOf(4, 6) }
  const { entries } = await store.dispatch(CreateEvent({ info: series })).unwrap()
  await refresh()
  expect(shown(app)).toEqual(['3/16 6 Practice', '3/23 6 Practice', '3/30 6 Practice', '4/6 6 Practice'])

  // A day later, from the second one on, and for one week less.
  const [, second] = entries
  const reach = 'currentAndFollowing'
  const moved = {
    ...series,
    ...second,
    media: [],
    start: at(3, 24, 7),
    end: at(3, 24, 8),
    until: endOf(4, 1),
  }
  const changed = await update(app, { info: { ...moved, title: 'Row' }, reach })
  expect(changed.removedEntries).toEqual([entries[3]?.id])
  const afterwards = ['3/16 6 Practice', '3/24 7 Row', '3/31 7 Row']
  expect(shown(app)).toEqual(afterwards)
  await refresh()
  expect(shown(app)).toEqual(afterwards)

  // One event leaves its series, and then begins a longer one.
  const third = { ...moved, ...changed.entries[1], title: 'Race', media: [], mentions: [] }
  await update(app, { info: third })
  await update(app, { info: { ...third, until: endOf(4, 14) }, reach })
  expect(shown(app)).toEqual([...afterwards.slice(0, 2), '3/31 7 Race', '4/7 7 Race', '4/14 7 Race'])

  await store.dispatch(DeleteCalendarEntry({ calendarId: third.id, reach })).unwrap()
  expect(shown(app)).toEqual(afterwards.slice(0, 2))
  await refresh()
  expect(shown(app)).toEqual(afterwards.slice(0, 2))
})

test('planned intervals are read as they were planned', async () => {
  const { store } = await start()
  const four = { activity: 'running', intervalCount: 4 } as const
  for (const spec of [
    { ...four, workoutType: 'intervalsDistance', meters: 500 },
    { ...four, workoutType: 'intervalsTime', workingSeconds: 600 },
  ] as const) {
    const { specs } = await store.dispatch(CreateEvent({ info: practice, spec })).unwrap()
    expect(specs).toMatchObject([spec])
  }
})

test('an event of whole days is on its own dates wherever it is seen and changed', async () => {
  const { store, backend, refresh } = await start()
  const dates = async () => {
    await refresh()
    const [event] = Object.values(store.getState().calendar.calendarEntries)
    const { start = 0, end = 0 } = event ?? {}
    expect([start, end]).toEqual([midnight(start), endOfDay(end)])
    return [start, end].map(toCalendarDate)
  }
  const regatta = { ...practice, start: at(3, 18), end: endOf(3, 19) }
  const { entries } = await store.dispatch(CreateEvent({ info: regatta })).unwrap()
  for (const timezone of ['America/New_York', 'Pacific/Auckland']) {
    vi.stubEnv('TZ', timezone)
    expect(await dates()).toEqual(['2027-03-18', '2027-03-19'])
  }
  const info = { ...regatta, id: entries[0]?.id ?? 0, start: at(3, 20), end: endOf(3, 21) }
  await update({ store }, { info })
  expect(await dates()).toEqual(['2027-03-20', '2027-03-21'])
  vi.stubEnv('TZ', 'Europe/Berlin')
  expect(await dates()).toEqual(['2027-03-20', '2027-03-21'])
  expect(timeOf(backend.tables.calendarEntries.all()[0]?.start)).toBe(at(3, 20))
})

test('a form takes nothing back that others have changed in its event or series meanwhile', async () => {
  const app = await start()
  const { store, refresh } = app
  const spec = {
    name: 'Practice',
    activity: 'rowingMachine',
    workoutType: 'singleDistance',
    meters: 6000,
  } as const
  const series = { ...practice, until: endOf(3, 30) }
  const { entries, specs } = await store.dispatch(CreateEvent({ info: series, spec })).unwrap()
  const [entry] = entries
  if (!entry) throw new Error('There is no event')
  const before = { entry, spec: specs[0] }
  const info = { ...series, id: entry.id }

  // The captain lets it go on for longer, and plans a time in place of a distance.
  const reach = 'currentAndFollowing'
  await update(app, { info: { ...info, title: 'Row', until: endOf(4, 13) }, spec, reach })
  const time = {
    name: 'Row',
    activity: 'rowingMachine',
    workoutType: 'singleTime',
    workingSeconds: 1800,
  } as const
  await store.dispatch(AssignWorkout({ calendarId: entry.id, spec: time, reach: 'current' })).unwrap()

  // The coach's form still has it as it was. The end moves along with the day.
  const form = { before, spec }
  await store.dispatch(UpdateEvent({ ...form, info: { ...info, location: 'Lake' } })).unwrap()
  const moved = { ...info, start: at(3, 18, 6), end: at(3, 18, 7, 30), until: endOf(4, 1) }
  await store.dispatch(UpdateEvent({ ...form, info: moved, reach })).unwrap()
  await refresh()
  expect(shown(app)).toEqual(['3/18 6 Row', '3/25 6 Row', '4/1 6 Row', '4/8 6 Row', '4/15 6 Row'])
  const { calendarEntry, workoutSpec } = await store.dispatch(GetEvent({ calendarId: entry.id })).unwrap()
  expect([calendarEntry.location, workoutSpec?.workingSeconds, workoutSpec?.meters]).toEqual([
    'Lake',
    1800,
    0,
  ])
})

test('when two move an event at once, it has its times from one of them', async () => {
  const { store } = await start()
  const { entries } = await store.dispatch(CreateEvent({ info: practice })).unwrap()
  const [entry] = entries
  if (!entry) throw new Error('There is no event')
  const move = (start: number, end: number) =>
    store
      .dispatch(UpdateEvent({ before: { entry }, info: { ...practice, id: entry.id, start, end } }))
      .unwrap()
  await move(at(3, 18, 8), at(3, 18, 9))
  const moved = await move(at(3, 16, 5), entry.end)
  expect(moved.entries).toMatchObject([{ start: at(3, 16, 5), end: entry.end }])
})

test('when two write an event’s notes at once, the last ones stand there with the people whom they mean', async () => {
  const { store } = await start()
  const info = { ...practice, notes: '\\{0} steers', mentions: [1] }
  const { entries } = await store.dispatch(CreateEvent({ info })).unwrap()
  const [entry] = entries
  if (!entry) throw new Error('There is no event')
  for (const [change, shown] of [
    [{ notes: '\\{0} and \\{1} steer', mentions: [2, 3] }, [2, 3]],
    [{ notes: '\\{0} steers today', mentions: [1] }, [1]],
    [{ mentions: [4] }, [4]],
  ] as const) {
    const form = { before: { entry }, info: { ...info, ...change, id: entry.id } }
    const [saved] = (await store.dispatch(UpdateEvent(form)).unwrap()).entries
    expect(saved?.notes).toBe({ ...info, ...change }.notes)
    expect(saved?.mentions.slice(0, shown.length)).toEqual(shown)
  }
})

test('a workout is planned with an event, changed, taken off and planned anew', async () => {
  const app = await start()
  const { store } = app
  const spec = {
    name: 'Erg',
    activity: 'rowingMachine',
    workoutType: 'intervalsDistance',
    meters: 500,
    intervalCount: 4,
    restSeconds: 60,
  } as const
  const created = await store.dispatch(CreateEvent({ info: practice, spec })).unwrap()
  const info = { ...practice, id: created.entries[0]?.id ?? 0 }
  const planned = async () => {
    const { workoutSpec } = await store.dispatch(GetEvent({ calendarId: info.id })).unwrap()
    return (
      workoutSpec && `${workoutSpec.intervalCount} x ${workoutSpec.meters} m, ${workoutSpec.restSeconds} s`
    )
  }
  expect(await planned()).toBe('4 x 500 m, 60 s')
  await update(app, { info, spec: { ...spec, intervalCount: 6, restSeconds: 90 } })
  expect(await planned()).toBe('6 x 500 m, 90 s')
  await update(app, { info })
  expect(await planned()).toBeUndefined()
  await update(app, { info, spec })
  expect(await planned()).toBe('4 x 500 m, 60 s')
})

test('what was planned for a single week stays when the series gets another name, place or photo', async () => {
  const app = await start()
  const { store } = app
  const spec = { name: 'Practice', activity: 'rowingMachine', workoutType: 'singleTime' } as const
  const [boat = '', lake = ''] = store.dispatch(takeStoredFiles(['boat', 'lake']))
  const series = { ...practice, until: endOf(3, 30), media: [boat] }
  const long = { ...spec, workingSeconds: 3000 }
  const { entries } = await store.dispatch(CreateEvent({ info: series, spec: long })).unwrap()
  const [first = 0, second = 0] = entries.map(({ id }) => id)
  const short = { ...spec, workingSeconds: 2700 }
  await store.dispatch(AssignWorkout({ calendarId: second, spec: short, reach: 'current' })).unwrap()
  await update(app, { info: { ...series, ...entries[1], media: [] }, spec: short })

  const change = {
    info: { ...series, id: first, title: 'Row', location: 'Lake', media: [boat, lake] },
    spec: { ...long, name: 'Row' },
  }
  const { specs, entries: changed } = await update(app, { ...change, reach: 'currentAndFollowing' })
  const plans = specs.map(({ name, workingSeconds }) => `${name} ${workingSeconds}`)
  expect(plans).toEqual(['Row 3000', 'Row 2700', 'Row 3000'])
  expect(changed.map(({ media }) => media)).toEqual([['boat', 'lake'], ['lake'], ['boat', 'lake']])

  // Once somebody has done it, the calendar knows.
  const isDone = () => selectEventTile(store.getState(), second).currentUserCompletedWorkout
  expect(isDone()).toBe(false)
  const { userId: uid = 0 } = store.getState().auth
  const log = (done: typeof short) =>
    store.dispatch(
      AddWorkouts({
        workouts: [aWorkout({ ...done, uid, calendarId: second, workoutSpecId: specs[1]?.id })],
      }),
    )
  log(long)
  expect(isDone()).toBe(false)
  log(short)
  expect(isDone()).toBe(true)

  await store.dispatch(DeleteCalendarEntry({ calendarId: first, reach: 'currentAndFollowing' })).unwrap()
  expect(Object.values(store.getState().workouts.workouts)).toMatchObject([{ uid }])
  expect(Object.values(store.getState().workouts.workouts)[0]?.calendarId).toBeUndefined()
})

test('the list goes on in both directions without gaps, keeps its place, and begins anew elsewhere', async () => {
  const app = await start()
  const { store, backend, refresh } = app
  // A hundred days with an event each, half of them before this week.
  const first = at(1, 24)
  for (let day = 0; day < 100; day++) {
    const info = { ...practice, start: addDays(first, day) + 6 * hour, end: addDays(first, day) + 7 * hour }
    await store.dispatch(CreateEvent({ info })).unwrap()
  }
  const days = () => selectWeeks(store.getState()).flatMap((week) => week.days)
  const ends = () => [days()[0], days().at(-1)].map((day) => toCalendarDate(day?.date ?? 0).slice(5))
  const more = (direction: 'previous' | 'forward') =>
    store.dispatch(ListMoreCalendarEvents({ groupId: 1, direction })).unwrap()
  await refresh()
  // On the earliest day loaded others may have begun.
  expect(ends()).toEqual(['02-14', '04-13'])
  // Too far ahead to show before what comes between is loaded.
  await store.dispatch(CreateEvent({ info: { ...practice, start: at(6, 1, 6), end: at(6, 1, 7) } })).unwrap()
  expect(ends()).toEqual(['02-14', '04-13'])
  await more('forward')
  expect(ends()).toEqual(['02-14', '06-01'])

  // Somebody else deletes an event meanwhile.
  const gone = backend.tables.calendarEntries.all().find(({ start }) => timeOf(start) === at(3, 20, 6))
  backend.tables.calendarEntries.delete(gone?.id ?? 0)
  const isShown = () => days().some(({ date }) => date === at(3, 20))
  expect(isShown()).toBe(true)
  await store.dispatch(RefreshCalendarEvents({ groupId: 1 })).unwrap()
  expect([isShown(), ...ends()]).toEqual([false, '02-14', '06-01'])
  await more('previous')
  expect(ends()).toEqual(['01-24', '06-01'])

  // The answer that comes last doesn't bring back what was left.
  await Promise.all([refresh(at(3, 17)), refresh(at(6, 1))])
  expect(days().at(-1)?.date).toBe(at(6, 1))
  await refresh(at(3, 17))
  const open = holdCalls(backend, 'ListCalendarEvents')
  const late = more('previous')
  await waitUntil(() => vi.mocked(backend.transport.unary).mock.calls.length > 0)
  vi.restoreAllMocks()
  await refresh(at(4, 20))
  const listed = ends()
  open()
  await late
  expect(ends()).toEqual(listed)
})

test('the list begins with its day, however much the week holds before', async () => {
  const { store, refresh } = await start()
  for (let count = 0; count < 40; count++) await store.dispatch(CreateEvent({ info: practice })).unwrap()
  const race = { ...practice, title: 'Race', start: at(3, 21, 9), end: at(3, 21, 10) }
  const { entries } = await store.dispatch(CreateEvent({ info: race })).unwrap()
  await refresh(at(3, 21))
  expect(selectWeeks(store.getState())[0]?.days.at(-1)?.events).toEqual(entries)
})

test('athletes RSVP for themselves, once or for the rest of a series, also from two devices', async () => {
  const app = await start('ATHLETE')
  const { store, backend, refresh } = app
  const me = store.getState().auth.userId ?? 0
  const { entries } = await store
    .dispatch(
      CreateEvent({ info: { ...practice, start: at(3, 18, 6), end: at(3, 18, 7), until: endOf(4, 1) } }),
    )
    .unwrap()
  const [first, second, third] = entries.map(({ id }) => id)
  await refresh()
  const tile = (id = 0) => {
    const { currentUserAvailability, counts } = selectEventTile(store.getState(), id)
    return [currentUserAvailability.type, counts?.going, counts?.notGoing]
  }
  expect(tile(first)).toEqual(['available', 1, 0])

  const no = {
    id: -1,
    userId: me,
    calendarId: second ?? 0,
    type: 'unavailable',
    reasonUnavailable: 'Exam',
  } as const
  await store.dispatch(CreateAvailability({ ...no, recurringOption: 'currentAndFollowing' })).unwrap()
  expect([tile(first), tile(second), tile(third)]).toEqual([
    ['available', 1, 0],
    ['unavailable', 0, 1],
    ['unavailable', 0, 1],
  ])

  // This device doesn't know of the RSVP yet.
  await store
    .dispatch(CreateAvailability({ ...no, type: 'available', reasonUnavailable: undefined }))
    .unwrap()
  await store.dispatch(ListAvailability({ calendarId: second ?? 0 })).unwrap()
  const [rsvp] = selectAvailabilities(store.getState(), second ?? 0) ?? []
  expect(rsvp).toMatchObject({ type: 'available', reasonUnavailable: undefined })
  if (rsvp)
    await store.dispatch(UpdateAvailability({ ...infoOfAvailability(rsvp), type: 'toBeDetermined' })).unwrap()
  expect([tile(second), tile(third)]).toEqual([
    ['toBeDetermined', 0, 0],
    ['unavailable', 0, 1],
  ])

  // Neither for others nor to a coach's event.
  const { uid } = backend.add('Ben')
  backend.tables.calendarEntries.all().forEach((entry) => {
    entry.uid = uid
  })
  await expect(
    store.dispatch(CreateAvailability({ ...no, calendarId: first ?? 0, userId: uid })).unwrap(),
  ).rejects.toMatchObject({ code: 'permissionDenied' })
  await expect(
    store.dispatch(DeleteCalendarEntry({ calendarId: first ?? 0, reach: 'current' })).unwrap(),
  ).rejects.toMatchObject({ code: 'permissionDenied' })
  // Nor do they once they coach another team, and its people aren't those of the event.
  await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  await settled(store)
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  expect(selectEventMembers(store.getState(), first ?? 0).map(({ id }) => id)).toEqual([me, uid])
  expect(isAuthorizedToEdit(store.getState(), { ...entries[0], uid, groupId: 1 } as CalendarEntry)).toBe(
    false,
  )
})

import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { expect, test } from 'vitest'
import { addWorkout } from '../../../../backend/services/workouts'
import {
  Workout_Activity,
  Workout_Type,
  WorkoutSchema,
} from '../../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../../lib/now'
import { day } from '../../../lib/spans'
import { createTestApp, settled } from '../../../testing/app'
import { aUser, aWorkout } from '../../../testing/records'
import { CreateAvailability, ListAvailability } from '../../calendar/availabilitiesOperations'
import { infoOfAvailability, placeholderAvailability } from '../../calendar/availability'
import { CreateEvent } from '../../calendar/calendarOperations'
import { ListGroupUsers } from '../../users/usersOperations'
import type { Workout } from '../../workouts/workout'
import { ListCalendarComparisons, ListCalendarWorkoutResults } from '../../workouts/workoutsOperations'
import { infoFrom, newEvent } from '../eventForm'
import { selectBestWorkouts, selectEventWorkoutResults, selectShownDays } from './eventResultsSelectors'
import { SetSortByEventWorkoutsTableColumn } from './eventResultsSlice'
import {
  type EventWorkoutResultsEntry,
  type EventWorkoutResultsTableColumn,
  generateColumns,
  noteOf,
  paceChangeText,
  sortWorkoutResultsEntries,
} from './eventWorkoutResults'

test('after a test the fastest stands first, with how they did before; the others are told apart', async () => {
  const { store, backend } = await createTestApp('COACH')
  const [ben, cem, dan, eve] = ['Ben', 'Cem', 'Dan', 'Eve'].map((name) => backend.add(name).uid)
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const { entries, specs } = await store
    .dispatch(
      CreateEvent({
        info: infoFrom(newEvent(1, now())),
        spec: { activity: 'rowingMachine', workoutType: 'singleDistance', meters: 2000 },
      }),
    )
    .unwrap()
  const [calendarId, workoutSpecId] = [entries[0]?.id ?? 0, specs[0]?.id]

  const log = (uid: number | undefined, workingSeconds: number, fields?: object) => {
    const activity = Workout_Activity.ROWING_MACHINE
    const kind = { activity, workoutType: Workout_Type.SINGLE_DISTANCE, meters: 2000 }
    // One after the other, and none later than now.
    const timestamp = timestampFromMs(now() - 1000 + backend.tables.workouts.all().length)
    addWorkout(
      backend.tables,
      create(WorkoutSchema, { uid, workingSeconds, timestamp, ...kind, ...fields }),
      [1],
    )
  }
  const [before, longBefore] = [1, 9].map((days) => ({ timestamp: timestampFromMs(now() - days * day) }))
  const assigned = { calendarId, workoutSpecId }
  const run = { activity: Workout_Activity.RUNNING, meters: 5000 }
  log(ben, 400, longBefore)
  log(ben, 420, before)
  log(ben, 410, assigned)
  log(cem, 1500, { ...run, ...before })
  log(cem, 390, assigned)
  log(cem, 1400, { ...run, calendarId })
  log(cem, 395, assigned)
  // An earlier plan of the same event.
  log(dan, 1300, { ...run, calendarId, workoutSpecId: 99 })
  // The same one, before its distance was changed.
  log(dan, 300, { ...assigned, meters: 1500 })
  const rsvp = infoOfAvailability(placeholderAvailability(calendarId, eve ?? 0))
  await store.dispatch(CreateAvailability({ ...rsvp, type: 'unavailable', reasonUnavailable: 'Exam' }))

  await store.dispatch(ListAvailability({ calendarId })).unwrap()
  await store.dispatch(ListCalendarWorkoutResults({ calendarId, groupId: 1 })).unwrap()
  await store.dispatch(ListCalendarComparisons({ calendarId, groupId: 1 })).unwrap()
  await settled(store)
  const results = () => selectEventWorkoutResults(store.getState(), calendarId)
  const shown = ({ user, workout, lastAttempt, isPersonalBest }: EventWorkoutResultsEntry) => [
    user.firstName,
    workout?.workingSeconds,
    lastAttempt?.workingSeconds,
    isPersonalBest,
  ]
  expect(results().assigned.map(shown)).toEqual([
    ['Cem', 390, undefined, true],
    ['Cem', 395, 390, false],
    ['Ben', 410, 420, false],
  ])
  expect(results().modified.map(({ user }) => user.firstName)).toEqual(['Cem', 'Dan', 'Dan'])
  expect(results().noWorkout.map((entry) => [entry.user.firstName, noteOf(entry)])).toEqual([
    ['Ann', ''],
    ['Eve', 'Exam'],
  ])
  expect(selectBestWorkouts(store.getState(), calendarId).map(({ uid }) => uid)).toEqual([cem, ben])

  store.dispatch(
    SetSortByEventWorkoutsTableColumn({ tab: 'assigned', column: 'lastAttempt', isAscending: false }),
  )
  expect(results().assigned[0]?.user.firstName).toBe('Ben')

  // A club has more of them than come at once.
  for (let count = 0; count < 200; count++) log(dan, 500, assigned)
  await store.dispatch(ListCalendarWorkoutResults({ calendarId, groupId: 1 })).unwrap()
  expect(results().assigned).toHaveLength(203)
})

test('beside the results of an event of a whole day stands how everybody felt on that day, also east of its place', async () => {
  const { store } = await createTestApp('COACH')
  const event = { ...newEvent(1), timezone: 'America/Los_Angeles', isWholeDays: true }
  const { entries } = await store.dispatch(CreateEvent({ info: infoFrom(event) })).unwrap()
  const calendarId = entries[0]?.id ?? 0
  await store.dispatch(ListCalendarWorkoutResults({ calendarId, groupId: 1 })).unwrap()
  const { start, end } = infoFrom(event)
  expect(selectShownDays(store.getState(), calendarId)).toEqual({ start, end })
})

const choice = (value: number) => ({ value, title: '', emoji: '' })
const row = (
  id: number,
  firstName: string,
  fields: Partial<Workout>,
  others: Partial<EventWorkoutResultsEntry> = {},
): EventWorkoutResultsEntry => ({
  user: aUser({ id, firstName }),
  workout: aWorkout({ id, uid: id, ...fields }),
  ...others,
})
const rows = [
  row(1, 'ann', { meters: 2000, workingSeconds: 420, effort: 7, notes: 'b' }, { mood: choice(0.5) }),
  row(2, 'Zoë', { meters: 2000, workingSeconds: 420, effort: 9 }, { mood: choice(0) }),
  row(3, 'Ben', { meters: 1500, workingSeconds: 300, notes: 'A' }, { mood: choice(1) }),
  row(4, 'Cem', { meters: 6000 }),
]

test.each<[EventWorkoutResultsTableColumn, string, string]>([
  ['athlete', 'ann Ben Cem Zoë', 'Zoë Cem Ben ann'],
  ['time', 'Cem Ben ann Zoë', 'ann Zoë Ben Cem'],
  ['distance', 'Ben ann Zoë Cem', 'Cem ann Zoë Ben'],
  ['pace', 'Cem ann Zoë Ben', 'Ben ann Zoë Cem'],
  ['effort', 'Zoë ann Ben Cem', 'Ben Cem ann Zoë'],
  ['note', 'Cem Zoë Ben ann', 'ann Ben Cem Zoë'],
  ['mood', 'Ben ann Zoë Cem', 'Cem Zoë ann Ben'],
])('in the order of %s', (column, ascending, descending) => {
  const names = (isAscending: boolean) =>
    sortWorkoutResultsEntries(rows, { column, isAscending })
      .map(({ user }) => user.firstName)
      .join(' ')
  expect([names(true), names(false)]).toEqual([ascending, descending])
})

test('how athletes feel is shown to coaches, and of a workout what it isn’t measured by', () => {
  expect(generateColumns('noWorkout', 'captain', 'singleDistance')).toEqual([
    'rank',
    'athlete',
    'rsvp',
    'note',
  ])
  expect(generateColumns('modified', 'coach', 'singleDistance').slice(-2)).toEqual(['mood', 'sleep'])
  expect(generateColumns('assigned', 'athlete', 'intervalsDistance')).toContain('time')
  expect(generateColumns('assigned', 'athlete', 'intervalsTime')).toContain('distance')
})

test.each([
  [410, 420, '2.5s faster'],
  [420, 410, '2.5s slower'],
  [420, 420.1, 'Same pace'],
])('%s seconds after %s is %s', (workingSeconds, before, text) => {
  const of = (seconds: number) => aWorkout({ meters: 2000, workingSeconds: seconds })
  expect(paceChangeText(of(workingSeconds), of(before))).toBe(text)
})

test('a ride at another speed has no pace to compare', () => {
  const ride = (workingSeconds: number) => aWorkout({ activity: 'cycling', meters: 30_000, workingSeconds })
  expect(paceChangeText(ride(3600), ride(4500))).toBe('-')
})

/*
 * Tests the figures, the guard, the empty-state texts and the benchmark results that belong to a
 * profile. Pure functions are called directly with small inputs. The tests about members run a
 * store against a test backend, fill its tables and dispatch real operations, and there the order
 * of steps matters: when somebody is added, and what the store has loaded by then, decides the
 * outcome.
 */
import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { afterEach, expect, test } from 'vitest'
import { Availability_Type, AvailabilitySchema } from '../../../protocol/gen/halvex/app/v3/availabilities_pb'
import { CalendarEntrySchema } from '../../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { WorkoutSchema } from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { addDays } from '../../lib/dates'
import { now, setNow } from '../../lib/now'
import { createTestApp } from '../../testing/app'
import { getEmptyStateText, profileDashboardComponents } from '../users/profileComponents'
import { GetUser, ListGroupUsers } from '../users/usersOperations'
import type { BenchmarkEntry } from '../workouts/benchmark'
import { getColumns, resultLines } from './benchmarkColumns'
import { accountabilityOf, calculateAge, measurementsOf } from './figures'
import { ProfileRoute } from './profileRoutes'
import { radarShares } from './radar'

// Runs after a failed test as well, so that a moved clock doesn't leak into the next one.
afterEach(() => setNow())

// The day before a birthday and the birthday itself, then a leap day in common years: whoever was
// born on February 29 is a year older on March 1, not on February 28.
test.each([
  ['2000-06-15', '2024-06-14', 23],
  ['2000-06-15', '2024-06-15', 24],
  ['2004-02-29', '2023-02-28', 18],
  ['2004-02-29', '2023-03-01', 19],
])('who was born on %s is on %s %i years old', (born, today, age) => {
  // A date and time without an offset is read as local time, and noon keeps it well inside the
  // day.
  expect(calculateAge(born, new Date(`${today}T12:00`).getTime())).toBe(age)
})

test('figures that nobody knows are dashes', () => {
  // 70 inches are 5 × 12 + 10. Without a birthdate the time, here 0, isn't looked at.
  expect(measurementsOf({ height: 70, weight: 180 }, 0)).toEqual({
    height: '5’10”',
    weight: '180lbs',
    age: '-',
  })
  // Zero counts as unknown, not as a measurement.
  expect(measurementsOf({ height: 0, weight: 0 }, 0)).toEqual({ height: '-', weight: '-', age: '-' })
  expect(accountabilityOf(undefined)).toEqual({ attendanceRate: '-', workoutCompletionRate: '-' })
})

test('a member’s attendance and training of the past month stay known when the team is listed again', async () => {
  const { store, backend } = await createTestApp('COACH')
  // The clock is moved before a member is added, so that Bea has been in the team for 60 days and
  // Cy for 7.
  setNow(addDays(Date.now(), -60))
  const { uid } = backend.add('Bea')
  setNow(addDays(Date.now(), -7))
  const late = backend.add('Cy')
  setNow()
  const { availabilities, calendarEntries, workouts } = backend.tables
  const { AVAILABLE, UNAVAILABLE } = Availability_Type
  // Days from now, with Bea's answers. The past month holds the events at -20, -10, -5 and -3, so
  // 4 are assigned; -40 is too long ago and 2 is still to come. She was available for two of them,
  // which makes 50%. For Cy just -5 and -3 count, and he answered neither.
  const rsvps = [
    [-40, AVAILABLE],
    [-20, AVAILABLE],
    [-10, UNAVAILABLE],
    [-5, AVAILABLE],
    [-3, undefined],
    [2, AVAILABLE],
  ] as const
  for (const [index, [day, type]] of rsvps.entries()) {
    // Ids count from 1, and an answer shares the id of its event.
    const id = index + 1
    const start = timestampFromMs(addDays(now(), day))
    calendarEntries.put(id, create(CalendarEntrySchema, { id, groupId: 1, start, workoutSpecId: id }))
    // The event without an answer gets no record at all, yet it still counts as assigned.
    if (type) availabilities.put(id, create(AvailabilitySchema, { id, uid, calendarId: id, type }))
  }
  // Belongs to the event of 20 days ago: one workout done of four planned is 25%.
  workouts.put(1, create(WorkoutSchema, { id: 1, uid, calendarId: 2 }))

  await store.dispatch(GetUser({ uid, groupId: 1 })).unwrap()
  // Listing comes second on purpose: it stores the same member again and must not wipe out the
  // accountability that GetUser brought.
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const accountability = store.getState().users[uid]?.accountability
  expect(accountability).toMatchObject({ eventsAttended: 2, eventsAssigned: 4 })
  expect(accountabilityOf(accountability)).toEqual({ attendanceRate: '50%', workoutCompletionRate: '25%' })
  // Nobody has missed what was before they came.
  const newcomer = await store.dispatch(GetUser({ uid: late.uid, groupId: 1 })).unwrap()
  expect(newcomer.accountability).toMatchObject({ eventsAttended: 0, eventsAssigned: 2 })
})

test('profiles open of oneself and of teammates, known or not; never of bots and strangers', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  // Added after the team was listed, so the store doesn't know them yet and the guard has to load
  // them.
  const [bea, bot] = [backend.add('Bea'), backend.add('Bot', 'BOT')]
  // Calls the guard directly with just the parts that it reads, hence the cast.
  const visit = (userId: number) =>
    ProfileRoute.guards[0]?.({ store, args: { userId }, signal: new AbortController().signal } as never)
  expect(await Promise.all([1, bea.uid, bot.uid, 99].map(visit))).toEqual([true, true, false, false])
})

// In a replacement text for String.replace, "$&" stands for the matched part. A name that contains
// it must come out as it was written.
test('an empty part speaks to its owner, and of them to others', () => {
  const { trainingVolume } = profileDashboardComponents
  expect(getEmptyStateText(trainingVolume)).toBe('Log workouts in Halvex to see training volume data')
  expect(getEmptyStateText(trainingVolume, '$& Bea')).toBe(
    'Get $& Bea to log workouts in Halvex to see training volume data',
  )
})

/**
 * A rowing-like test over 2000 meters without results, to which a case adds the ones it needs.
 */
const entry = (fields: Partial<BenchmarkEntry>): BenchmarkEntry => ({
  filterUnit: 'meters',
  unitFilterValue: 2000,
  entryUnit: 'watts',
  ...fields,
})

test('results are drawn as parts of the best one, with room above the team’s', () => {
  // In the first two entries the best result is 400. The team's best reaches it in the first,
  // which asks for 1.1 as the edge, and all shares are divided by that: 200 / 400 / 1.1 for the
  // user. The third has no results and stays at 0 instead of dividing by zero.
  const shares = radarShares([
    entry({ userBest: 200, teamBest: 400, teamAverage: 300 }),
    entry({ userBest: 400, teamBest: 200, teamAverage: 100 }),
    entry({}),
  ])
  expect(shares[0]?.user).toBeCloseTo(0.5 / 1.1)
  expect(shares[0]?.team).toBeCloseTo(0.75 / 1.1)
  expect(shares[1]?.user).toBeCloseTo(1 / 1.1)
  expect(shares[2]).toEqual({ user: 0, team: 0 })
  // The team's best is half of the user's, so its room ends at 0.55 and the user's own 1 sets the
  // edge.
  expect(radarShares([entry({ userBest: 400, teamBest: 200 })])).toEqual([{ user: 1, team: 0 }])
})

test('a test over a distance tells the time, one over a time the distance', () => {
  // 420 seconds are 7:00. Over 2000 meters, four times 500, that is 105 seconds or 1:45 for each
  // 500.
  const best = { userBest: 302.4, userWorkingSeconds: 420, userMeters: 2000 }
  expect(resultLines(entry(best), 'rowing', true)).toEqual([
    ['Watts', '302 W'],
    ['Time', '7:00'],
    ['Pace', '1:45 /500m'],
    ['Date', '-'],
  ])
  // Here the time is fixed at 60 seconds, so the distance is the result. The team's figures are
  // asked for, and they bring neither a watts line nor a date.
  const minute = entry({ filterUnit: 'workingSeconds', unitFilterValue: 60, teamMeters: 320 })
  expect(resultLines(minute, 'running', false)).toEqual([
    ['Distance', '320 m'],
    ['Pace', '-'],
  ])
  expect(getColumns(true, 'rowing')).toEqual(['workout', 'watts', 'timeDistance', 'pace', 'date'])
  expect(getColumns(false, 'swimming')).toEqual(['workout', 'time', 'pace'])
})

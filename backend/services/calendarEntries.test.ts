import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test } from 'vitest'
import { CalendarEntries } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { WorkoutSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now, setNow } from '../../src/lib/now'
import { hour } from '../../src/lib/spans'
import { createTestBackend } from '../../src/testing/backend'
import { addWorkout } from './workouts'

afterEach(() => setNow())

test('a described schedule comes every week at the same time of the team’s clock', async () => {
  // A Friday, half past six in New York; on Sunday its clocks go forward.
  setNow(Date.UTC(2027, 2, 12, 11, 30))
  const { transport, add } = await createTestBackend()
  const calendar = createClient(CalendarEntries, transport)
  const describe = (schedule: string, { token } = add('Ann', 'COACH')) =>
    calendar.createSchedule(
      { groupId: 1, schedule, timezone: 'America/New_York' },
      { headers: { authorization: `Bearer ${token}` } },
    )

  const { entries } = await describe('Fridays 6-8 AM at the boathouse, Sunday 6 AM')
  expect(entries).toHaveLength(2 * 26)
  const shown = entries.map(({ start, end, parentId }) =>
    [start, end]
      .map((time) => new Date(Number(time?.seconds) * 1000).toISOString().slice(0, 16))
      .concat(`${parentId}`),
  )
  // Today's practice has begun already.
  expect(shown[0]).toEqual(['2027-03-19T10:00', '2027-03-19T12:00', '1'])
  expect(shown[1]).toEqual(['2027-03-26T10:00', '2027-03-26T12:00', '1'])
  expect(shown[26]).toEqual(['2027-03-14T10:00', '2027-03-14T11:00', '27'])
  expect(entries[0]).toMatchObject({ id: 1, title: 'Practice', location: 'Boathouse', groupId: 1 })

  await expect(describe('Whenever we like')).rejects.toThrow('[invalid_argument]')
  const everyHalfHour = Array.from(
    { length: 8 },
    (_, half) => `${6 + (half >> 1)}:${half % 2 ? 30 : '00'} AM`,
  )
  await expect(describe(`Every day at ${everyHalfHour}`)).rejects.toThrow('room for 50 practices')
  await expect(describe('Mondays at 6 AM', add('Ben'))).rejects.toThrow('[permission_denied]')
})

test('the calendar tells everybody of their own workouts', async () => {
  const { transport, tables, add } = await createTestBackend()
  const calendar = createClient(CalendarEntries, transport)
  const [ann, coach] = [add('Ann'), add('Cem', 'COACH')]
  const as = ({ token }: typeof ann) => ({ headers: { authorization: `Bearer ${token}` } })
  const [start, end] = [timestampFromMs(now()), timestampFromMs(now() + hour)]
  const event = { groupId: 1, title: 'Test', start, end }
  const { id: calendarId } = await calendar.createCalendarEntry(event, as(coach))
  const workout = { uid: ann.uid, calendarId, activity: 1, workoutType: 1, meters: 2000 }
  addWorkout(tables, create(WorkoutSchema, workout), [])
  const shown = async (who: typeof ann) =>
    (await calendar.listCalendarEvents({ groupId: 1, anchorDate: start }, as(who))).associatedWorkouts.length
  expect([await shown(ann), await shown(coach)]).toEqual([1, 0])
})

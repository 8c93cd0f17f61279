import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { afterEach, expect, test } from 'vitest'
import { GroupWorkoutSchema, WorkoutSchema } from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { toCalendarDate } from '../../lib/dates'
import { now, setNow } from '../../lib/now'
import { hour } from '../../lib/spans'
import { sqlTimezone } from '../../lib/timezone'
import { createTestApp } from '../../testing/app'
import { countsByWeek, type EngagementSummary, engagementRange, topOf, weeksOf } from './engagement'
import { ListEngagements } from './engagementsOperations'
import { selectEngagements } from './engagementsSelectors'

afterEach(() => setNow())

const summary = (weekCreatedAt: string, engagementCount: number): EngagementSummary => ({
  groupId: 1,
  weekCreatedAt,
  engagementType: 'all',
  engagementCount,
})

test.each(['2024-06-10T00:00', '2024-06-13T12:00', '2024-06-16T23:59'])(
  'the chart ends with the last Sunday before %s',
  (time) => {
    setNow(new Date(time).getTime())
    const { start, end } = engagementRange(now())
    expect([start, end].map(toCalendarDate)).toEqual(['2024-03-19', '2024-06-09'])
    expect(weeksOf({ start, end }).map(toCalendarDate)).toMatchObject({ 0: '2024-03-19', 11: '2024-06-04' })
  },
)

test('counts stand at their week, and nothing where there is none', () => {
  setNow(new Date('2024-06-10T12:00').getTime())
  const counts = countsByWeek(engagementRange(now()), [
    summary('2024-03-18', 9),
    summary('2024-03-25', 3),
    summary('2024-03-26', 7),
    summary('2024-06-09', 5),
    summary('2024-06-10', 9),
  ])
  expect(counts).toEqual([3, 7, ...new Array(9).fill(null), 5])
})

test.each([
  [[], 5],
  [[0], 5],
  [[7], 8],
  [[8, 2], 8],
  [[9], 12],
])('with the counts %j the chart reaches up to %i', (counts, top) => {
  expect(topOf(counts.map((count) => summary('2024-06-09', count)))).toBe(top)
})

test('a coach sees how much an athlete took part, kept for each team and period', async () => {
  const { store, backend } = await createTestApp('COACH')
  const { uid: userId } = backend.add('Bea')
  const list = { groupId: 1, userId, timeRange: engagementRange(now()) }
  const shown = () => selectEngagements(store.getState(), list)?.map(({ engagementCount }) => engagementCount)
  await store.dispatch(ListEngagements(list)).unwrap()
  expect(shown()).toEqual([])

  const { groupWorkouts, workouts } = backend.tables
  const [week = 0] = weeksOf(list.timeRange).slice(2)
  const timestamp = timestampFromMs(week + 12 * hour)
  for (const id of [1, 2, 3]) {
    workouts.put(id, create(WorkoutSchema, { id, uid: userId, timestamp, timezone: sqlTimezone() }))
    // The last was shown to another team.
    groupWorkouts.put(id, create(GroupWorkoutSchema, { id, workoutId: id, groupId: id < 3 ? 1 : 2 }))
  }
  await store.dispatch(ListEngagements(list)).unwrap()
  expect(shown()).toEqual([0, 0, 2, ...new Array(9).fill(0)])

  const untilThen = { ...list, timeRange: { start: list.timeRange.start, end: week } }
  await store.dispatch(ListEngagements(untilThen)).unwrap()
  expect(selectEngagements(store.getState(), untilThen)?.at(-1)?.engagementCount).toBe(2)
})

import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CampaignSchema } from '../../../protocol/gen/halvex/app/v3/campaigns_pb'
import { addDays } from '../../lib/dates'
import { now, setNow } from '../../lib/now'
import { hour } from '../../lib/spans'
import { createTestApp, settled } from '../../testing/app'
import { aCampaign } from '../../testing/records'
import { axisOf, stepText } from '../analytics/chartScale'
import { selectLeaderboard } from '../analytics/leaderboardSelectors'
import type { SummaryMetric } from '../analytics/metrics'
import { dayBefore, freshPeriod } from '../analytics/periods'
import { squadTrends } from '../analytics/squadTrends'
import { trainingBars } from '../analytics/trainingBars'
import { GetActiveAndAdjacentCampaigns } from '../campaign/campaignOperations'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { CreateGroup } from '../groups/groupsOperations'
import { currentRange, type TimeSeriesFilter } from '../timeSeries/timeSeries'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout, DeleteWorkout } from '../workouts/workoutsOperations'
import type { SummariesPeriod } from './summaries'
import { GetSummaries } from './summariesOperations'
import { selectSummaries } from './summariesSelectors'

// The clocks here changed ten days before.
vi.stubEnv('TZ', 'Europe/Berlin')

const day = (text: string) => new Date(`${text}T00:00`).getTime()
const today = day('2025-11-05')
beforeEach(() => setNow(today + 12 * hour))
afterEach(() => setNow())

const hourOn = (date: string) => ({
  uid: 1,
  date: day(date),
  distance: 1000,
  time: 3600,
  count: 1,
  points: 10,
})

test.each<[TimeSeriesFilter, readonly string[], string]>([
  ['week', ['2025-11-03', '2025-11-03', '2025-11-05'], 'Mon 2, Tue 0, Wed 1, Thu 0, Fri 0, Sat 0, Sun 0'],
  ['last30Days', ['2025-10-07', '2025-10-26', '2025-11-04'], '10/7 1, 10/14 0, 10/21 1, 10/28 0, 11/4 1'],
  ['month', ['2025-11-02', '2025-11-01'], '11/1 2, 11/8 0, 11/15 0, 11/22 0, 11/29 0'],
  ['allTime', ['2025-01-01', '2023-12-31', '2023-01-01'], '2023 2, 2025 1, 2026 0, 2027 0, 2028 0'],
  ['allTime', [], ''],
])('the bars of %s, across a change of the clocks', (filter, dates, bars) => {
  const stats = trainingBars(filter, currentRange(filter, today), dates.map(hourOn), today)
  expect(stats.map(({ date, workoutsCount }) => `${date} ${workoutsCount}`).join(', ')).toBe(bars)
})

test.each<[SummaryMetric, number, string, number]>([
  ['time', 5 * 3600 + 600, '2', 6 * 3600],
  ['points', 12, '4', 16],
  ['distance', 12_345, '4K', 16_000],
  ['workoutsCount', 0, '1', 4],
  ['points', 87, '30', 108],
  ['points', 0, '1', 4],
])('the axis of %s up to %d', (metric, highest, step, top) => {
  const { maxY, interval } = axisOf(metric, highest)
  expect([stepText(metric, interval), maxY]).toEqual([step, top])
})

test('squads begin with nothing and are charted by the ends of their weeks', () => {
  const campaign = aCampaign({ start: day('2025-10-22'), end: day('2025-11-12') - 1 })
  const at = (endOfWeek: number, points: number) => ({
    squadId: 3,
    points,
    activeTime: 0,
    distance: 0,
    endOfWeek,
  })
  const stats = [at(day('2025-10-20') - 1, 9), at(day('2025-10-27') - 1, 10), at(day('2025-11-03'), 25)]
  expect(squadTrends(campaign, stats, 'points').get(3)).toEqual([0, 10, 25, null, null])
  // By a gateway farther west; the last one is of this Monday.
  const later = [...stats, at(day('2025-11-03') + 1, 26)].map((one) => ({
    ...one,
    endOfWeek: one.endOfWeek + 9 * hour,
  }))
  expect(squadTrends(campaign, later, 'points').get(3)).toEqual([0, 10, 25, 26, null])
})

test('a leaderboard says who has moved since yesterday, and counts a new workout at once', async () => {
  const { store, backend } = await createTestApp('CAPTAIN')
  const me = store.getState().auth.userId ?? 0
  const { uid: ben } = backend.add('Ben')
  const start = timestampFromMs(addDays(today, -3))
  const end = timestampFromMs(addDays(today, 20))
  const rules = { pointsPerMinute: { 'Rowing (machine)': 1 } }
  backend.tables.campaigns.put(1, create(CampaignSchema, { id: 1, name: 'River Race', start, end, rules }))
  await store.dispatch(GetActiveAndAdjacentCampaigns({ groupId: 1 })).unwrap()

  const log = async (uid: number, minutes: number, daysAgo: number) => {
    const info = {
      ...emptyWorkoutInfo,
      activity: 'rowingMachine',
      workoutType: 'singleTime',
      workingSeconds: 60 * minutes,
      timestamp: addDays(today, -daysAgo) + 1000,
      groups: [1],
      tags: { 1: [uid] },
    } as const
    const created = await store
      .dispatch(CreateWorkout({ info, idempotencyKey: crypto.randomUUID() }))
      .unwrap()
    await settled(store)
    return created.workout
  }
  await log(ben, 40, 1)
  await log(me, 30, 1)
  const workout = await log(me, 20, 0)
  const load = (period: SummariesPeriod) => store.dispatch(GetSummaries(period)).unwrap()
  const campaign = selectActiveCampaign(store.getState())
  const period = freshPeriod(campaign, 'last7Days', now())
  const earlier = dayBefore(period, campaign, now())
  await Promise.all([load(period), earlier && load(earlier)])
  const board = () =>
    selectLeaderboard(store.getState(), { period, earlier, metric: 'points' })?.map((entry) => [
      entry.uid,
      entry.rank,
      entry.rankChange,
      entry.points,
    ])
  expect(board()).toEqual([
    [me, 1, 1, 50],
    [ben, 2, -1, 40],
  ])

  // Another week has no yesterday.
  const lastWeek = { time: 'last7Days', range: currentRange('last7Days', addDays(today, -7)) } as const
  expect(dayBefore(lastWeek, campaign, now())).toBeUndefined()

  const own = { time: 'last30Days', range: currentRange('last30Days', today), uid: me } as const
  await load(own)
  expect(selectSummaries(store.getState(), own)).toHaveLength(2)
  await store.dispatch(DeleteWorkout({ workoutId: workout.id })).unwrap()
  await settled(store)
  expect(selectSummaries(store.getState(), own)).toHaveLength(1)
  expect(board()?.[0]).toEqual([ben, 1, 0, 40])

  const week = { time: 'last7Days', range: currentRange('last7Days', today) } as const
  await load(week)
  expect(
    selectLeaderboard(store.getState(), { period: week, earlier: undefined, metric: 'time' }),
  ).toHaveLength(2)
  await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  expect(selectSummaries(store.getState(), week)).toBeUndefined()
})

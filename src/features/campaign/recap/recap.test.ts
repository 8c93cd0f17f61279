/*
 * Checks the calculations of a recap: its length, the points by week, the podium, the shares of
 * activities and the season. The campaigns and summaries are built from local dates, as the code
 * under test reads local months and calendar days. Most cases sit on a boundary, such as a week's
 * last day, a tie or one activity too many.
 */
import { expect, test } from 'vitest'
import { leaderboardOf } from '../../summaries/leaderboard'
import type { WorkoutSummary } from '../../workouts/workoutSummary'
import type { Campaign } from '../campaign'
import { activityShares, lengthInWeeks, podiumOf, seasonOf, weeklyPoints } from './recap'

const campaign = (start: Date, end: Date): Campaign => ({
  id: 1,
  name: 'Boathouse Miles',
  emoji: '',
  image: '',
  websiteUrl: '',
  rules: { checkInPoints: 1, likePoints: 1, commentPoints: 1 },
  start: start.getTime(),
  end: end.getTime(),
})
/** Four weeks, from Monday to Sunday, with a clock change in many places. */
const march = campaign(new Date(2027, 2, 1), new Date(2027, 2, 28, 23, 59))

const trained = (uid: number, points: number, day = 1): WorkoutSummary => ({
  uid,
  points,
  date: new Date(2027, 2, day).getTime(),
  distance: 1000,
  time: 600,
  count: 2,
})

test('a recap counts every begun week', () => {
  expect(lengthInWeeks(march)).toBe(4)
  // Day 30 begins 29 days after the start, and 29 / 7 is a little over 4, so a fifth week has
  // begun.
  expect(lengthInWeeks(campaign(new Date(2027, 2, 1), new Date(2027, 2, 30)))).toBe(5)
  // Day 7 is six days in and still in week one; day 8 opens week two. Week three stays at 0
  // instead of being skipped. Day 29 would fall into a fifth week that the campaign lacks, so its
  // 99 points are dropped.
  expect(
    weeklyPoints(march, [trained(1, 10, 7), trained(1, 20, 8), trained(1, 30, 28), trained(1, 99, 29)]),
  ).toEqual([10, 20, 0, 30])
  // The end is the midnight that opens day 29, so the last day is the 28th: 28 days, four weeks.
  expect(weeklyPoints(campaign(new Date(2027, 2, 1), new Date(2027, 2, 29)), [])).toHaveLength(4)
})

test.each([
  [
    [120, 120, 80],
    [2, 1, 1],
  ],
  [
    [300, 200, 200, 100],
    [2, 2, 1],
  ],
  [
    [30, 20, 10],
    [2, 1, 3],
  ],
  [[30], [1]],
])('%o points make a podium of places %o', (points, places) => {
  const board = leaderboardOf(
    points.map((each, uid) => trained(uid, each)),
    'points',
  )
  // Two firsts are followed by rank 2, so 80 points go to the left of both. With four entries the
  // last is cut off before the order changes.
  expect(podiumOf(board).map(({ rank }) => rank)).toEqual(places)
})

test('favourite activities are at most five, with the rest as one of them', () => {
  const counts = (...each: readonly number[]) =>
    (['running', 'cycling', 'lifting', 'skiing', 'swimming', 'mobility', 'other'] as const)
      .slice(0, each.length)
      .map((activity, index) => ({ activity, count: each[index] ?? 0 }))
  const texts = (...each: readonly number[]) =>
    activityShares(counts(...each)).map(({ label, percent }) => `${label} ${Math.round(percent)}`)
  // Equal counts keep the order in which they came, hence Running before Skiing and Swimming.
  expect(texts(1, 2, 5, 1, 1)).toEqual(['Lifting 50', 'Cycling 20', 'Running 10', 'Skiing 10', 'Swimming 10'])
  // Seven activities keep the first four as given; the other three add up to 4 + 3 + 3 = 10 of 20,
  // and only then is everything sorted.
  expect(texts(4, 3, 2, 1, 4, 3, 3)).toEqual([
    'Others 50',
    'Running 20',
    'Cycling 15',
    'Lifting 10',
    'Skiing 5',
  ])
  // A sum of zero must give 0, not the NaN of a division by it.
  expect(texts(0)).toEqual(['Running 0'])
})

test.each([
  [1, 28, 'winter'],
  [2, 1, 'spring'],
  [5, 1, 'summer'],
  [10, 30, 'autumn'],
  [11, 1, 'winter'],
])('a campaign from month %i, day %i on was in %s', (month, day, season) => {
  // Months count from 0, so 11 is December: (11 + 1) / 3 is 4, which wraps round to winter.
  const start = new Date(2027, month, day)
  expect(seasonOf(campaign(start, start))).toBe(season)
})

import { expect, test } from 'vitest'
import { dailyLoads } from './loads'

const trainedOn = (days: readonly number[]) =>
  days
    .map((day) => ({ date: `2027-03-${String(day).padStart(2, '0')}`, load: 120 }))
    .map((day) => ({ ...day, distance: 0, time: 0, count: 1, points: 0 }))
    .reverse()

test.each([
  ['trains evenly', [1, 2, 3, 4, 5, 6, 7, 8, 9, 10], [100, 100, 100]],
  ['trains less in the second week', [1, 2, 3, 4, 5, 6, 8], [102, 108, 118]],
])('whoever %s from their first day on is as ready as that makes them', (_, days, readiness) => {
  const entries = dailyLoads([trainedOn(days)], '2027-02-20', '2027-03-10')
  expect(entries.map(({ readinessPct }) => Math.round(100 * readinessPct))).toEqual(readiness)
})

import { expect, test } from 'vitest'
import { splitToWatts, targetWatts, wattsToSplit } from './power'

test('power on the rowing machine', () => {
  expect([120, 105, 90, 0, -5].map(splitToWatts)).toEqual([202.5, 302.3, 480.1, 0, 0])
  const splits = ['0:00.0', '11:44.7', '2:31.8', '2:00.5', '2:00', '1:45.3', '0:55.9']
  expect([0, 1, 100, 200, 202.5, 300, 2000].map(wattsToSplit)).toEqual(splits)
})

test.each([
  // goal, benchmark, maximum, watts
  [0.85, 200, 0, 170],
  [1.2, 200, 300, 220],
  [1.2, 200, 0, 240],
  [1.1, 200, 0, 220],
  [0.851, 200, 0, 171],
  [0, 200, 300, 0],
  [0.85, 0, 300, 0],
])('a goal of %d with a benchmark of %d and a maximum of %d', (goal, benchmark, maxWatts, watts) => {
  expect(targetWatts(goal, { benchmark, maxWatts })).toBe(watts)
})

test('no target for an athlete without a benchmark', () => expect(targetWatts(0.85, undefined)).toBe(0))

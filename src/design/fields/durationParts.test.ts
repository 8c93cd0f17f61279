import { expect, test } from 'vitest'
import { fromDurationParts, toDurationParts } from './durationParts'

test.each([
  [0, [0, 0, 0, 0]],
  [3725.5, [1, 2, 5, 5]],
  [3700, [1, 1, 40, 0]],
  // Rounded before it is taken apart: there is no tenth tenth, and no sixtieth second.
  [5.97, [0, 0, 6, 0]],
  [3599.96, [1, 0, 0, 0]],
  [90_000, [23, 59, 59, 9]],
  [Number.NaN, [0, 0, 0, 0]],
])('%d seconds stand on the wheels', (seconds, [hours, minutes, whole, tenths]) => {
  expect(toDurationParts(seconds)).toEqual({ hours, minutes, seconds: whole, tenths })
})

test('wheels make seconds without a stray fraction', () => {
  expect(fromDurationParts({ hours: 1, minutes: 2, seconds: 5, tenths: 7 })).toBe(3725.7)
})

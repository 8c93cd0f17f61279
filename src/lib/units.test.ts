import { expect, test } from 'vitest'
import {
  formattedDistance,
  metersToUnit,
  metersToUnitDisplayLabeled,
  titleDistance,
  totalDistance,
  unitToMeters,
} from './units'

test('a mile is 1609.34 m and 100 yards are 91.44 m', () => {
  expect([unitToMeters(1, 'miles'), unitToMeters(100, 'yards')]).toEqual([1609.34, 91.44])
  expect([metersToUnit(3218.68, 'miles'), metersToUnit(91.44, 'yards')]).toEqual([2, 100])
})

test.each([
  // meters, unit,            with its label, in a title, as a total
  [2000, 'meters', '2,000 m', '2,000 m', '2,000 m'],
  [2000.2, 'meters', '2,000 m', '2,000 m', '2,001 m'],
  [unitToMeters(8.2, 'kilometers'), 'meters', '8,200 m', '8,200 m', '8,200 m'],
  [(1000 / 49) * 49, 'meters', '1,000 m', '1,000 m', '1,000 m'],
  [5000, 'miles', '3.11 mi', '3.1 mi', '3.1 mi'],
  [20_000, 'kilometers', '20.00 km', '20 km', '20 km'],
  [100, 'yards', '109 yd', '109 yd', '109 yd'],
  [0, 'kilometers', '0.00 km', '0 km', '-'],
] as const)('%d meters in %s', (meters, unit, ...texts) => {
  const formats = [metersToUnitDisplayLabeled, titleDistance, totalDistance]
  expect(formats.map((format) => format(meters, unit))).toEqual(texts)
})

test('distances that are in their unit already', () => {
  expect([formattedDistance(5, 'kilometers'), formattedDistance(1234.5, 'meters')]).toEqual(['5.00', '1,235'])
})

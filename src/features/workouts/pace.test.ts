import { expect, test } from 'vitest'
import { activities, type WorkoutActivity } from './activity'
import {
  allowedPaces,
  getDistanceFrom,
  getTimeInSecondsFrom,
  type PaceSplit,
  splitNullable,
  splitOfMeters,
  withSuffix,
} from './pace'

test.each([
  // split,            distance, seconds, pace
  ['minutesPer500m', 2000, 480, '2:00 /500m'],
  ['minutesPer500m', 2000, 450, '1:52.5 /500m'],
  ['minutesPerKilometer', 5, 1500, '5:00 /km'],
  ['minutesPer100yds', 200, 150, '1:15 /100yds'],
  ['kilometersPerHour', 5, 1500, '12.0 km/h'],
  ['c2ErgWatts', 2000, 480, '203 W'],
] as const)('%s for %d in %d seconds is %s, and back', (paceSplit, distance, seconds, pace) => {
  const text = splitNullable(paceSplit, distance, seconds) ?? ''
  expect(withSuffix(text, paceSplit)).toBe(pace)
  // Whole watts are not exact.
  const digits = paceSplit === 'c2ErgWatts' ? -1 : 9
  expect(getDistanceFrom(paceSplit, text, seconds)).toBeCloseTo(distance, digits)
  expect(getTimeInSecondsFrom(paceSplit, text, distance)).toBeCloseTo(seconds, digits)
})

test('distances in meters are shown in the unit of the split', () => {
  expect(splitOfMeters('minutesPerMile', 3218.68, 960)).toBe('8:00')
  expect(splitOfMeters('minutesPer100yds', 91.44, 75)).toBe('1:15')
})

test('no pace without a distance and a time, and neither from a pace that says nothing', () => {
  expect([splitNullable('minutesPer500m', 0, 480), splitNullable('minutesPer500m', 2000, 0)]).toEqual([
    undefined,
    undefined,
  ])

  const unreadable: [PaceSplit, string][] = [
    ['minutesPer500m', ''],
    ['minutesPer500m', '-'],
    ['kilometersPerHour', '0'],
    ['kilometersPerHour', 'fast'],
    ['c2ErgWatts', ''],
    ['c2ErgWatts', '-'],
  ]
  for (const [paceSplit, pace] of unreadable) {
    expect([getDistanceFrom(paceSplit, pace, 480), getTimeInSecondsFrom(paceSplit, pace, 5)]).toEqual([0, 0])
  }
})

test('every activity has a pace for each of its units', () => {
  for (const activity of Object.keys(activities) as WorkoutActivity[]) {
    for (const unit of activities[activity].allowedUnits) expect(allowedPaces(activity, unit)).not.toEqual([])
  }
  expect(allowedPaces('rowingMachine', 'meters')).toEqual(['minutesPer500m'])
  expect(allowedPaces('other', 'meters')).toEqual(['minutesPer100m', 'minutesPer500m', 'minutesPer1000m'])
})

import { expect, test } from 'vitest'
import { aWorkout } from '../../testing/records'
import {
  accuracy,
  type CoreWorkout,
  displayPaceWithUnit,
  displayTotalDistance,
  displayTotalTime,
  formattedWorkoutTime,
  generateName,
  generateNameWithTarget,
  getPaceChange,
  matchesWorkout,
  timeStampShortFormat,
  titleHint,
} from './workout'

const row = { activity: 'rowingMachine' } as const
const pieces = {
  ...row,
  workoutType: 'intervalsDistance',
  meters: 500,
  intervalCount: 4,
  restSeconds: 60,
} as const

test.each<[CoreWorkout, string, string, string, string]>([
  [
    { ...row, workoutType: 'singleDistance', meters: 2000, workingSeconds: 480 },
    '2,000 m',
    '2,000 m',
    '8:00',
    '2:00 /500m',
  ],
  [{ ...pieces, workingSeconds: 480 }, '4x 500 m / 1:00r', '2,000 m', '8:00', '2:00 /500m'],
  [
    {
      ...row,
      workoutType: 'intervalsTime',
      workingSeconds: 60,
      intervalCount: 8,
      restSeconds: 60,
      meters: 2400,
    },
    '8x 1:00 / 1:00r',
    '2,400 m',
    '8:00',
    '1:40 /500m',
  ],
  [
    { activity: 'running', workoutType: 'singleDistance', meters: 5000, workingSeconds: 1500 },
    '3.1 mi',
    '3.1 mi',
    '25:00',
    '8:02.8 /mi',
  ],
  [{ activity: 'cycling', workoutType: 'singleDistance', meters: 20_000 }, '20 km', '20 km', '-', '-'],
  [{ activity: 'lifting', workoutType: 'singleTime', workingSeconds: 2700 }, '45:00', '-', '45:00', '-'],
  // Its pace is in miles per hour, though its distance is in meters.
  [
    { activity: 'mobility', workoutType: 'singleTime', meters: 1609.34, workingSeconds: 1800 },
    '30:00',
    '1,610 m',
    '30:00',
    '2.0 mi/h',
  ],
  [{ activity: 'swimming', workoutType: 'singleDistance' }, '0 yd', '-', '-', '-'],
])('%o', (workout, ...texts) => {
  const formats = [generateName, displayTotalDistance, displayTotalTime, displayPaceWithUnit]
  expect(formats.map((format) => format(workout))).toEqual(texts)
})

test('texts of logged workouts', () => {
  expect(generateNameWithTarget({ ...row, workoutType: 'singleDistance', meters: 2000 }, 84.6)).toBe(
    '2,000 m @85%',
  )
  const intervals = { workoutType: 'intervalsTime', workingSeconds: 600 } as const
  expect(
    [3, 0, undefined].map((intervalCount) => formattedWorkoutTime(aWorkout({ ...intervals, intervalCount }))),
  ).toEqual(['30m', '10m', '10m'])
  expect([190, 210, 0].map((watts) => accuracy(aWorkout({ watts, targetMetric: 200 })))).toEqual([
    -5,
    5,
    undefined,
  ])
  const hours = [11, 12, 15, 18].map((hour) =>
    titleHint('rowingOnWater', new Date(2027, 0, 5, hour).getTime()),
  )
  expect(hours).toEqual(['Morning Row', 'Lunch Row', 'Afternoon Row', 'Evening Row'])
  // By the clocks that the athlete saw, whoever reads it.
  expect(timeStampShortFormat(aWorkout({ date: '2024-03-05' }))).toBe('3/05/24')
})

test('the same kind of workout is told by its measure, and for intervals by their number and rest', () => {
  const single = { ...row, workoutType: 'singleDistance', meters: 2000 } as const
  expect(matchesWorkout(single, { ...single, restSeconds: 60 })).toBe(true)
  expect(matchesWorkout(single, { ...single, activity: 'rowingOnWater' })).toBe(false)
  // A planned workout holds its share of a total, and fractions add up to a little less.
  const planned = { ...pieces, meters: 1000 / 49, intervalCount: 49 }
  expect(matchesWorkout(planned, { ...planned, meters: 20.408163265306 })).toBe(true)
  expect(matchesWorkout(pieces, { ...pieces, restSeconds: 90 })).toBe(false)
  // Where a plan names no rest, everybody notes their own, or none.
  for (const restSeconds of [undefined, 60])
    expect(matchesWorkout({ ...pieces, restSeconds }, { ...pieces, restSeconds: 0 })).toBe(true)
})

test('a slower workout after a faster one has a longer split', () => {
  const [fast, slow] = [480, 500].map((workingSeconds) => aWorkout({ meters: 2000, workingSeconds }))
  expect([
    getPaceChange(fast ?? aWorkout(), slow ?? aWorkout()),
    getPaceChange(aWorkout(), aWorkout()),
  ]).toEqual([5, 0])
})

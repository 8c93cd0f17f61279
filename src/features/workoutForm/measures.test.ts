/*
 * Checks how distance, time, pace and power follow one another in the form. Each case starts from
 * a new or a stored workout, applies its steps in order and compares the measures that result.
 * Small step makers stand for what a user types or picks, so a case reads as a list of actions.
 */
import { expect, test } from 'vitest'
import { timeToSeconds } from '../../lib/durations'
import { aWorkout } from '../../testing/records'
import type { WorkoutActivity } from '../workouts/activity'
import type { Workout } from '../workouts/workout'
import {
  pickPace,
  pickTime,
  setActivity,
  setDistanceUnit,
  setIntervalCount,
  setWorkoutType,
  typeDistance,
  typePace,
  typeWatts,
} from './measures'
import { editedWorkout, formOf, newWorkout, type WorkoutForm } from './workoutForm'

type Step = (form: WorkoutForm) => WorkoutForm
const distance =
  (text: string): Step =>
  (form) =>
    typeDistance(form, text)
/**
 * Times are written as on a clock and picked in seconds: 8:00 becomes 480.
 */
const time =
  (text: string): Step =>
  (form) =>
    pickTime(form, timeToSeconds(text))
const pace =
  (text: string): Step =>
  (form) =>
    pickPace(form, timeToSeconds(text))
const watts =
  (text: string): Step =>
  (form) =>
    typeWatts(form, text)
/**
 * The type is set before the count, as the count belongs to a workout of intervals.
 */
const intervals =
  (type: 'intervalsDistance' | 'intervalsTime', count: number): Step =>
  (form) =>
    setIntervalCount(setWorkoutType(form, type), count)

const start = (activity: WorkoutActivity = 'rowingMachine') => newWorkout(activity, { teams: [1], uid: 1 })
/**
 * A stored workout of 2000 m in 480 s, which is 2:00 per 500 m. `fields` can override either
 * number or the type.
 */
const edit = (fields: Partial<Workout>) => {
  const workout = aWorkout({ meters: 2000, workingSeconds: 480, ...fields })
  return formOf(editedWorkout(workout, { images: [], groups: [1], teamsOf: () => [1] }))
}
/**
 * Each step gets the form that the one before returned. Distance, pace and watts are the texts of
 * the fields, while the time is the number in `info`.
 */
const after = (form: WorkoutForm, steps: readonly Step[]) => {
  const { info, distance, pace, watts } = steps.reduce((before, step) => step(before), form)
  return { distance, seconds: info.workingSeconds, pace, watts }
}

// The numbers can be checked by hand. 2000 m is four splits of 500 m, so 480 s gives 120 s, or
// 2:00. At 1:55 the same time covers 480 / 115 × 500, about 2,087 m. Four intervals of 500 m at
// 2:00 take 480 s together. By time it is the other way round: 2000 m in total takes 480 s, and
// one of four intervals is 120 s. `toMatchObject` compares just the fields that a case names.
test.each<[string, WorkoutForm, readonly Step[], Partial<ReturnType<typeof after>>]>([
  ['a distance alone gives nothing', start(), [distance('2000')], { seconds: 0, pace: '', watts: '' }],
  [
    'distance and time give the pace, and that the power',
    start(),
    [distance('2000'), time('8:00')],
    { pace: '2:00', watts: '203' },
  ],
  [
    'then a faster pace goes further in that time',
    start(),
    [distance('2000'), time('8:00'), pace('1:55')],
    { distance: '2,087', seconds: 480, watts: '230' },
  ],
  [
    'power is a pace',
    start(),
    [distance('2000'), watts('250')],
    { pace: '1:51.9', seconds: 447.6, watts: '250' },
  ],
  [
    'power that is typed anew leaves the time',
    start(),
    [distance('2000'), time('8:00'), watts(''), watts('2'), watts('250')],
    { seconds: 480, distance: '2,145', pace: '1:51.9' },
  ],
  [
    'a deleted distance stays away',
    start(),
    [distance('2000'), time('8:00'), distance('')],
    { distance: '', seconds: 480, pace: '' },
  ],
  ['a new time keeps a stored distance', edit({}), [time('7:50')], { distance: '2,000', pace: '1:57.5' }],
  ['so does a new pace', edit({}), [pace('1:55')], { distance: '2,000', seconds: 460 }],
  ['a looked-at pace changes nothing', edit({ meters: 2013 }), [pace('1:59.2')], { distance: '2,013' }],
  [
    'a new pace keeps a stored time',
    edit({ workoutType: 'singleTime' }),
    [pace('1:55')],
    { distance: '2,087', seconds: 480 },
  ],
  [
    'the time of intervals by distance is that of all',
    start(),
    [intervals('intervalsDistance', 4), pace('2:00'), distance('500')],
    { seconds: 480 },
  ],
  [
    'their distance is one’s',
    start(),
    [intervals('intervalsDistance', 4), time('8:00'), pace('2:00')],
    { distance: '500' },
  ],
  [
    'that of intervals by time is one’s',
    start(),
    [intervals('intervalsTime', 4), pace('2:00'), distance('2000')],
    { seconds: 120 },
  ],
  [
    'another unit is the same distance',
    start('running'),
    [distance('3.11'), time('25:00'), (form) => setDistanceUnit(form, 'kilometers')],
    { distance: '5.01', pace: '4:59.6', watts: '' },
  ],
  [
    'a speed gives the time',
    start('cycling'),
    [distance('20'), (form) => typePace(form, '30')],
    { seconds: 2400 },
  ],
  [
    'another activity has no power of the one before',
    start(),
    [distance('2000'), time('8:00'), (form) => setActivity(form, 'cycling')],
    { distance: '2.00', pace: '15.0', watts: '' },
  ],
])('%s', (_, form, steps, expected) => expect(after(form, steps)).toMatchObject(expected))

// Both calls start from the same `row`, so the second also shows that the first left it unchanged.
test('a stroke rate goes along to rowing only', () => {
  const row = { ...start(), info: { ...start().info, strokeRate: 24.5 } }
  // The rate survives a move between two kinds of rowing and is cleared for running, which has no
  // field for it.
  expect(setActivity(row, 'rowingOnWater').info.strokeRate).toBe(24.5)
  expect(setActivity(row, 'running').info.strokeRate).toBeUndefined()
})

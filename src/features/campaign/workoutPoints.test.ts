/*
 * Checks how a workout's points are split into labelled rows, and how the shown sum climbs through
 * them over time. The first test compares rows and the final sum for several campaigns' rules; the
 * second follows the sum at the moments where one count ends or the next begins.
 */
import { expect, test } from 'vitest'
import { aWorkout } from '../../testing/records'
import type { Workout } from '../workouts/workout'
import type { CampaignRules } from './campaign'
import { pointsAt, pointsSteps } from './workoutPoints'

const rules = { checkInPoints: 1, likePoints: 1, commentPoints: 1 }
const bonuses: CampaignRules = {
  ...rules,
  workoutReflectionPoints: 5,
  workoutImagePoints: 5,
  workoutEffortPoints: 5,
}
/**
 * Earns all three bonuses where the rules have them; two images still count once.
 */
const rewarded = { notes: 'Windy', images: ['one', 'two'], effort: 7 }

test.each<[string, Partial<Workout>, CampaignRules | undefined, readonly string[]]>([
  [
    'all rewards',
    { points: 30, workingSeconds: 1800, ...rewarded },
    bonuses,
    ['Time (30m) +15', 'Added Reflection +5', 'Added Photo +5', 'Added Effort +5'],
  ],
  [
    'no reward',
    { points: 30.9, effort: 0 },
    bonuses,
    ['Time +30', 'No reflection +0', 'Add photos for points! +0', 'Rate effort for points! +0'],
  ],
  ['rewards that this campaign lacks', { points: 12, ...rewarded }, rules, ['Time +12']],
  ['a campaign that is gone', { points: 12, ...rewarded }, undefined, ['Time +12']],
  ['enough lifting for a day', { points: 0, activity: 'lifting' }, rules, ['Daily Lift Points Reached +0']],
  [
    'enough mobility for a day',
    { points: 0, activity: 'mobility' },
    rules,
    ['Daily Mobility Points Reached +0'],
  ],
])('a workout with %s', (_, fields, rules, rows) => {
  const steps = pointsSteps(aWorkout(fields), rules)
  expect(steps.map(({ label, points }) => `${label} +${Math.trunc(points)}`)).toEqual(rows)
  // By ten seconds every count has ended, so the sum must equal the workout's own points without
  // their fraction.
  expect(pointsAt(steps, 10_000)).toBe(Math.trunc(fields.points ?? 0))
})

test('the sum counts on from one kind of points to the next, never above what was earned', () => {
  const sums = (points: number) => {
    const steps = pointsSteps(aWorkout({ points, ...rewarded }), bonuses)
    // The time points count from 3800 to 4600. A pause follows until 5400, then reflection, photo
    // and effort take 400 each.
    return [3800, 4600, 5400, 5800, 6200, 6600].map((time) => pointsAt(steps, time))
  }
  expect(sums(30)).toEqual([0, 15, 15, 20, 25, 30])
  // The bonuses come to 15, more than the 8 earned, so time gets 0 and the running total stops at
  // 8 instead of reaching 10 and 15.
  expect(sums(8)).toEqual([0, 0, 0, 5, 8, 8])
})

import { activities } from '../workouts/activity'
import { formattedWorkoutTime, type Workout } from '../workouts/workout'
import type { CampaignRules } from './campaign'

/** Where the points of a workout come from. */
interface WorkoutPointsBreakdown {
  readonly timePoints: number
  readonly reflectionPoints: number
  readonly imagePoints: number
  readonly effortPoints: number
  readonly totalPoints: number
}

function calculateBreakdown(workout: Workout, rules?: CampaignRules): WorkoutPointsBreakdown {
  const { notes, images, effort = 0, points } = workout
  const reflectionPoints = notes ? (rules?.workoutReflectionPoints ?? 0) : 0
  const imagePoints = images.length > 0 ? (rules?.workoutImagePoints ?? 0) : 0
  const effortPoints = effort >= 1 ? (rules?.workoutEffortPoints ?? 0) : 0
  const timePoints = Math.max(0, points - reflectionPoints - imagePoints - effortPoints)
  return { timePoints, reflectionPoints, imagePoints, effortPoints, totalPoints: points }
}

/** What everybody gets who took part: reflection, photos and effort are each one's own. */
export const pointsForAll = (workout: Workout, rules: CampaignRules): number =>
  calculateBreakdown(workout, rules).timePoints

/** Your 45m row has been logged */
export const workoutDescription = (workout: Workout): string =>
  `Your ${formattedWorkoutTime(workout)} ${activities[workout.activity].noun.toLowerCase()} has been logged`

function timePointsDescription(workout: Workout, timePoints: number): string {
  const { activity, workingSeconds = 0 } = workout
  if (activity === 'lifting') return timePoints === 0 ? 'Daily Lift Points Reached' : 'Lift'
  if (activity === 'mobility' && timePoints === 0) return 'Daily Mobility Points Reached'
  if (timePoints === 0) return 'No time'
  return workingSeconds > 0 ? `Time (${formattedWorkoutTime(workout)})` : 'Time'
}

/** A row of the points with its time, in milliseconds from the opening of the page. */
export interface PointsStep {
  readonly label: string
  readonly points: number
  readonly rowAt: number
  /** Meanwhile the sum goes on from what it was to `total`. */
  readonly countAt: number
  readonly countFor: number
  readonly total: number
}

/** When the points start to count. */
export const countingAt = 3800

/** The points of a workout, one kind after another, as the campaign rewards them. */
export function pointsSteps(workout: Workout, rules?: CampaignRules): readonly PointsStep[] {
  const { timePoints, reflectionPoints, imagePoints, effortPoints, totalPoints } = calculateBreakdown(
    workout,
    rules,
  )
  const countFor = 800
  const steps: PointsStep[] = [
    {
      label: timePointsDescription(workout, timePoints),
      points: timePoints,
      rowAt: countingAt + countFor,
      countAt: countingAt,
      countFor,
      total: timePoints,
    },
  ]
  function add(
    reward: number | undefined,
    points: number,
    labels: readonly [earned: string, not: string],
    pause = 0,
  ) {
    const last = steps.at(-1)
    if (!reward || !last) return
    const rowAt = last.countAt + last.countFor + pause
    steps.push({
      label: labels[points > 0 ? 0 : 1],
      points,
      rowAt,
      countAt: rowAt + (pause && 300),
      countFor: 400,
      total: Math.min(totalPoints, last.total + points),
    })
  }
  add(rules?.workoutReflectionPoints, reflectionPoints, ['Added Reflection', 'No reflection'], 500)
  add(rules?.workoutImagePoints, imagePoints, ['Added Photo', 'Add photos for points!'])
  add(rules?.workoutEffortPoints, effortPoints, ['Added Effort', 'Rate effort for points!'])
  return steps
}

/** The sum that is shown at a time. */
export function pointsAt(steps: readonly PointsStep[], time: number): number {
  let sum = 0
  for (const { countAt, countFor, total } of steps) {
    const left = 1 - Math.min(1, Math.max(0, (time - countAt) / countFor))
    sum += (total - sum) * (1 - left ** 2)
  }
  return Math.trunc(sum)
}

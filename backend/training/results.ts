import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import {
  type ListWorkoutsRequest_OrderBy,
  ListWorkoutsRequest_OrderBy_Direction,
  type ListWorkoutsRequest_Where,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { activityNames } from '../../src/features/workouts/activity'
import {
  type CoreWorkout,
  intervalTotalMeters,
  intervalTotalWorkingSeconds,
  paceValue,
} from '../../src/features/workouts/workout'
import {
  wireActivity,
  wireActivityType,
  wireWorkoutType,
} from '../../src/features/workouts/workoutRecordsApi'
import { whereLike } from '../../src/features/workouts/workoutRequestsApi'
import type { CalendarDate } from '../../src/lib/dates'
import { dateIn, timeOf } from '../dates'

export const trainedAt = ({ timestamp }: Workout): number => timeOf(timestamp)

/** The day on which somebody trained, by the clocks where it was logged. */
export const trainedOn = (workout: Workout): CalendarDate => dateIn(workout.timezone, trainedAt(workout))

/** What counts and rules call its activity. */
export const activityOf = ({ activity }: Workout): string =>
  activityNames[wireActivity.from(activity) ?? 'other']

/** How often and how long each activity was done, the most frequent first. */
export function countActivities(workouts: readonly Workout[]) {
  const done = new Map<string, { activity: string; count: number; seconds: number }>()
  for (const workout of workouts) {
    const activity = activityOf(workout)
    const { count, seconds } = done.get(activity) ?? { count: 0, seconds: 0 }
    done.set(activity, { activity, count: count + 1, seconds: seconds + totalsOf(workout).seconds })
  }
  return [...done.values()].sort((one, other) => other.count - one.count)
}

/** What it was, as the app holds it. */
const coreOf = (workout: Workout): CoreWorkout => ({
  activity: wireActivity.from(workout.activity) ?? 'other',
  workoutType: wireWorkoutType.from(workout.workoutType) ?? 'singleDistance',
  activityType: wireActivityType.from(workout.activityType),
  meters: workout.meters,
  workingSeconds: workout.workingSeconds,
  intervalCount: workout.intervalCount,
  restSeconds: workout.restSeconds,
})

/** Meters and seconds of all intervals together. */
export function totalsOf(workout: Workout): { readonly meters: number; readonly seconds: number } {
  const core = coreOf(workout)
  return { meters: intervalTotalMeters(core), seconds: intervalTotalWorkingSeconds(core) }
}

/** Meters per second. */
export const speedOf = (workout: Workout): number => paceValue(coreOf(workout))

type Kind = Partial<Omit<ListWorkoutsRequest_Where, '$typeName' | '$unknown'>>

export const kindOf = (workout: Workout) => whereLike(coreOf(workout)) as Kind

/** Whether a workout has all that is asked for; distances and times may differ by what fractions add. */
export function isLike(workout: Workout, where: Kind): boolean {
  const { name, workoutSpecId, calendarId, ...kind } = where
  if (name !== undefined && workout.name !== name) return false
  if (workoutSpecId !== undefined && workout.workoutSpecId !== workoutSpecId) return false
  if (calendarId !== undefined && workout.calendarId !== calendarId) return false
  const asked = Object.entries(kind).filter(([field, value]) => !field.startsWith('$') && value !== undefined)
  if (asked.length === 0) return true
  const own = kindOf(workout) as Record<string, unknown>
  return asked.every(([field, value]) =>
    typeof value === 'number' ? Math.abs(value - Number(own[field])) < 0.01 : own[field] === value,
  )
}

const measures: Readonly<
  Record<Exclude<keyof ListWorkoutsRequest_OrderBy, `$${string}`>, (workout: Workout) => number>
> = {
  watts: ({ watts = 0 }) => watts,
  timestamp: trainedAt,
  pace: speedOf,
  effort: ({ effort = 0 }) => effort,
  accuracy: ({ watts = 0, targetMetric }) => (targetMetric ? -Math.abs(watts / targetMetric - 1) : -1),
  createdAt: ({ createdAt }) => timeOf(createdAt),
}

/** In the order asked for; the newest first where none is. */
export function inOrder(workouts: readonly Workout[], orderBy: ListWorkoutsRequest_OrderBy | undefined) {
  const names = Object.keys(measures) as (keyof typeof measures)[]
  const by = names.find((name) => orderBy?.[name]) ?? 'timestamp'
  const sign = orderBy?.[by] === ListWorkoutsRequest_OrderBy_Direction.ASCENDING ? 1 : -1
  return workouts
    .map((workout) => ({ workout, value: measures[by](workout) }))
    .sort((one, other) => sign * (one.value - other.value || (one.workout.id ?? 0) - (other.workout.id ?? 0)))
    .map(({ workout }) => workout)
}

/** For each of these workouts, how its athlete did in one of the same kind the last time, and at best. */
export function comparisons(
  workouts: readonly Workout[],
  workoutsBy: ReadonlyMap<number | undefined, readonly Workout[]>,
  maySee: (workout: Workout) => boolean,
) {
  const lastAttempt = new Set<Workout>()
  const personalBest = new Set<Workout>()
  for (const workout of workouts) {
    const kind = kindOf(workout)
    const same = (workoutsBy.get(workout.uid) ?? []).filter((other) => isLike(other, kind) && maySee(other))
    const [last] = inOrder(
      same.filter((other) => trainedAt(other) < trainedAt(workout)),
      undefined,
    )
    const best = same.reduce((one, other) => (speedOf(other) > speedOf(one) ? other : one), workout)
    if (last) lastAttempt.add(last)
    personalBest.add(best)
  }
  return { lastAttempt: [...lastAttempt], personalBest: [...personalBest] }
}

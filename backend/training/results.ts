import {
  type Workout,
  Workout_Activity,
  Workout_ActivityType,
  Workout_Type,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import {
  type ListWorkoutsRequest_OrderBy,
  ListWorkoutsRequest_OrderBy_Direction,
  type ListWorkoutsRequest_Where,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { dateIn } from '../../src/lib/dateIn'
import type { CalendarDate } from '../../src/lib/dates'
import { timeOf } from '../dates'

export const trainedAt = ({ timestamp }: Workout): number => timeOf(timestamp)

/** The day on which somebody trained, by the clocks where it was logged. */
export const trainedOn = (workout: Workout): CalendarDate => dateIn(workout.timezone, trainedAt(workout))

// Filters, counts and campaigns go by the names that people read.

const activityNames: Readonly<Record<Workout_Activity, string>> = {
  [Workout_Activity.NOT_SET]: 'Other',
  [Workout_Activity.ROWING_MACHINE]: 'Rowing (machine)',
  [Workout_Activity.ROWING_ON_WATER]: 'Rowing (on water)',
  [Workout_Activity.RUNNING]: 'Running',
  [Workout_Activity.CYCLING]: 'Cycling',
  [Workout_Activity.SWIMMING]: 'Swimming',
  [Workout_Activity.LIFTING]: 'Lifting',
  [Workout_Activity.SKIING]: 'Skiing',
  [Workout_Activity.MOBILITY]: 'Mobility',
  [Workout_Activity.OTHER]: 'Other',
}

const typeNames: Readonly<Record<Workout_Type, string>> = {
  [Workout_Type.NOT_SET]: 'Single Distance',
  [Workout_Type.SINGLE_DISTANCE]: 'Single Distance',
  [Workout_Type.SINGLE_TIME]: 'Single Time',
  [Workout_Type.INTERVALS_DISTANCE]: 'Intervals Distance',
  [Workout_Type.INTERVALS_TIME]: 'Intervals Time',
}

const strokeNames: Readonly<Record<Workout_ActivityType, string | undefined>> = {
  [Workout_ActivityType.NOT_SET]: undefined,
  [Workout_ActivityType.FREESTYLE]: 'Freestyle',
  [Workout_ActivityType.BACKSTROKE]: 'Backstroke',
  [Workout_ActivityType.BREASTSTROKE]: 'Breaststroke',
  [Workout_ActivityType.BUTTERFLY]: 'Butterfly',
  [Workout_ActivityType.IM]: 'IM',
  [Workout_ActivityType.CHOICE]: 'Choice',
  [Workout_ActivityType.MIXED]: 'Mixed',
  [Workout_ActivityType.DIVE]: 'Dive',
}

export const activityOf = ({ activity = Workout_Activity.NOT_SET }: Workout): string =>
  activityNames[activity]

/** How often and how long each activity was done, the most frequent first. */
export function countActivities(workouts: Iterable<Workout>) {
  const done = new Map<string, { activity: string; count: number; seconds: number }>()
  for (const workout of workouts) {
    const activity = activityOf(workout)
    const { count, seconds } = done.get(activity) ?? { count: 0, seconds: 0 }
    done.set(activity, { activity, count: count + 1, seconds: seconds + totalsOf(workout).seconds })
  }
  return [...done.values()].sort((one, other) => other.count - one.count)
}

/** Meters and seconds of all intervals together. What the intervals are measured by, a workout has for one of them. */
export function totalsOf({ workoutType, meters = 0, workingSeconds = 0, intervalCount = 1 }: Workout) {
  return {
    meters: workoutType === Workout_Type.INTERVALS_DISTANCE ? meters * intervalCount : meters,
    seconds: workoutType === Workout_Type.INTERVALS_TIME ? workingSeconds * intervalCount : workingSeconds,
  }
}

/** Meters per second; 0 without a time. */
export function speedOf(workout: Workout): number {
  const { meters, seconds } = totalsOf(workout)
  return seconds === 0 ? 0 : meters / seconds
}

type Kind = Partial<Omit<ListWorkoutsRequest_Where, '$typeName' | '$unknown'>>

/** The conditions for workouts whose results can be compared with this one's. */
function kindOf(workout: Workout): Kind {
  const { workoutType = Workout_Type.NOT_SET, activityType = Workout_ActivityType.NOT_SET } = workout
  const { meters = 0, workingSeconds = 0, intervalCount = 1, restSeconds = 0 } = workout
  const hasIntervals =
    workoutType === Workout_Type.INTERVALS_DISTANCE || workoutType === Workout_Type.INTERVALS_TIME
  const isTimed = workoutType === Workout_Type.SINGLE_TIME || workoutType === Workout_Type.INTERVALS_TIME
  return {
    activity: activityOf(workout),
    workoutType: typeNames[workoutType],
    activityType: strokeNames[activityType],
    ...(isTimed ? { workingSeconds } : { meters }),
    ...(hasIntervals && { intervalCount, restSeconds }),
  }
}

/** Whether a workout has all that is asked for; distances and times may differ by what fractions add. */
export function isLike(workout: Workout, where: Kind): boolean {
  const { name, workoutSpecId, calendarId, restSeconds, ...others } = where
  if (name !== undefined && workout.name !== name) return false
  if (workoutSpecId !== undefined && workout.workoutSpecId !== workoutSpecId) return false
  if (calendarId !== undefined && workout.calendarId !== calendarId) return false
  // A rest that isn't named is up to each athlete.
  const kind = restSeconds ? { ...others, restSeconds } : others
  const asked = Object.entries(kind).filter(([field, value]) => !field.startsWith('$') && value !== undefined)
  if (asked.length === 0) return true
  const own: Readonly<Record<string, unknown>> = kindOf(workout)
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

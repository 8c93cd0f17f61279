import { format } from 'date-fns'
import { type CalendarDate, fromCalendarDate } from '../../lib/dates'
import { formattedTime, secondsToTime } from '../../lib/durations'
import { withoutNoise } from '../../lib/numbers'
import { isNullOrEmpty } from '../../lib/texts'
import { titleDistance, totalDistance } from '../../lib/units'
import { activities, type WorkoutActivity } from './activity'
import type { IntegrationType } from './integrationType'
import { defaultPaceSplit, splitOfMeters, withSuffix } from './pace'
import { type ActivityType, isInterval, isTime, type WorkoutType } from './workoutTypes'

/** The fields that logged workouts, planned ones and their forms have in common. */
export interface CoreWorkout {
  readonly name?: string
  readonly activity: WorkoutActivity
  readonly workoutType: WorkoutType
  /** The stroke that was swum. */
  readonly activityType?: ActivityType
  /** Of one interval for intervals by distance, otherwise in all. */
  readonly meters?: number
  /** Of one interval for intervals by time, otherwise in all; without the rests. */
  readonly workingSeconds?: number
  readonly intervalCount?: number
  /** Between the intervals. */
  readonly restSeconds?: number
}

/** What somebody said and showed of a workout that they only wrote down for others. */
export interface Remark {
  readonly uid: number
  readonly notes?: string
  readonly mentions: readonly number[]
  readonly images: readonly string[]
}

/** A workout that an athlete did. */
export interface Workout extends CoreWorkout {
  /** −1 for one that isn't stored. */
  readonly id: number
  /** Whose workout it is. */
  readonly uid: number
  readonly timestamp: number
  /** The day on which it was done, by the clocks that the athlete saw. */
  readonly date: CalendarDate
  readonly name: string
  /** Data that the gateway keeps with it, untouched. */
  readonly data?: string
  readonly strokeRate?: number
  readonly watts?: number
  /** How hard it felt, out of 10. */
  readonly effort?: number
  readonly trainingLoad: number
  readonly workoutSpecId?: number
  readonly calendarId?: number
  readonly location?: string
  readonly notes?: string
  readonly images: readonly string[]
  /** The goal of the plan, in `targetUnits`. */
  readonly targetMetric?: number
  readonly targetUnits?: string
  readonly mentions: readonly number[]
  readonly avgHeartRate?: number
  readonly maxHeartRate?: number
  readonly endHeartRate?: number
  readonly totalCalories?: number
  readonly points: number
  /** The people who took part, the owner among them if they did. */
  readonly sharedWith: readonly number[]
  readonly campaignId?: number
  readonly parentId?: number
  readonly recordedBy?: number
  readonly remark?: Remark
  readonly integrationId?: string
  readonly integrationType?: IntegrationType
  readonly createdAt: number
  readonly updatedAt: number
  readonly activityDetailsFormat?: WorkoutActivityDetailsFormat
  readonly activityDetailsUrl?: string
  readonly idempotencyKey?: string
}

export type WorkoutActivityDetailsFormat =
  'formatGarminJson' | 'formatGarminFitFile' | 'formatAppleHealthJson'

/** A workout that a coach plans. */
export interface WorkoutSpec extends CoreWorkout {
  readonly id: number
  readonly parentId?: number
  readonly uid: number
  readonly isTest: boolean
  /** 1 is the power of the athlete's benchmark; above it the goal moves towards their maximum. */
  readonly powerGoal?: number
  readonly effort?: number
  readonly groupId: number
  readonly createdAt: number
  readonly updatedAt: number
}

/** A workout that is shown in a team. */
export interface GroupWorkout {
  readonly id: number
  readonly uid: number
  readonly workoutId: number
  readonly groupId: number
  readonly createdAt: number
  readonly updatedAt: number
}

/** Everybody whose name these workouts show. */
export const namesIn = (workouts: readonly Workout[]): readonly number[] => [
  ...new Set(
    workouts
      .flatMap((workout) => [workout, workout.remark ?? []].flat())
      .flatMap(({ uid, mentions }) => [uid, ...mentions]),
  ),
]

export const intervalTotalMeters = ({ workoutType, meters = 0, intervalCount }: CoreWorkout): number =>
  meters * (workoutType === 'intervalsDistance' ? (intervalCount ?? 1) : 1)

export const intervalTotalWorkingSeconds = (workout: CoreWorkout): number =>
  (workout.workingSeconds ?? 0) * (workout.workoutType === 'intervalsTime' ? (workout.intervalCount ?? 1) : 1)

const defaultUnit = ({ activity }: CoreWorkout) => activities[activity].defaultUnit

/** 2:00; 0:00 without a time */
const displayTimeOrZero = ({ workingSeconds = 0 }: CoreWorkout): string => secondsToTime(workingSeconds)

/** 500 m, of one interval; 0 m without a distance */
const displayDistanceOrZero = (workout: CoreWorkout): string =>
  titleDistance(workout.meters ?? 0, defaultUnit(workout))

/** 2,000 m; - without a distance */
export const displayTotalDistance = (workout: CoreWorkout): string =>
  totalDistance(intervalTotalMeters(workout), defaultUnit(workout))

/** 8:00; - without a time */
export function displayTotalTime(workout: CoreWorkout): string {
  const seconds = intervalTotalWorkingSeconds(workout)
  return seconds === 0 ? '-' : secondsToTime(seconds)
}

export const displayIntervals = ({ intervalCount }: CoreWorkout): string => `${intervalCount ?? 1}x`
const displayRestSeconds = ({ restSeconds = 0 }: CoreWorkout): string => secondsToTime(restSeconds)

/** The measure that defines a workout: 2,000 m or 30:00 */
const baseName = (workout: CoreWorkout): string =>
  isTime(workout.workoutType) ? displayTimeOrZero(workout) : displayDistanceOrZero(workout)

/** 2,000 m; 500 m / 1:00r */
export const generateNameWithoutNumIntervals = (workout: CoreWorkout): string =>
  isInterval(workout.workoutType)
    ? `${baseName(workout)} / ${displayRestSeconds(workout)}r`
    : baseName(workout)

/** 2,000 m; 4x 500 m / 1:00r */
export const generateName = (workout: CoreWorkout): string =>
  isInterval(workout.workoutType)
    ? `${displayIntervals(workout)} ${generateNameWithoutNumIntervals(workout)}`
    : baseName(workout)

/** 2,000 m @85% */
export const generateNameWithTarget = (workout: CoreWorkout, target: number): string =>
  target === 0 ? generateName(workout) : `${generateName(workout)} @${Math.round(target)}%`

export const nameOrGenerated = (workout: CoreWorkout): string => workout.name ?? generateName(workout)

/** The measure that defines a workout, all intervals together: seconds or meters. */
export const definingMeasurement = (workout: CoreWorkout): number =>
  isTime(workout.workoutType) ? intervalTotalWorkingSeconds(workout) : intervalTotalMeters(workout)

/**
 * Whether a workout is what a plan says, or of the same kind as another one, so that their results can be compared. A rest
 * that isn't named there is up to each athlete.
 */
export function matchesWorkout(workout: CoreWorkout, plan: CoreWorkout): boolean {
  if (workout.activity !== plan.activity || workout.workoutType !== plan.workoutType) return false
  const isSameSeries =
    !isInterval(plan.workoutType) ||
    (workout.intervalCount === plan.intervalCount &&
      (!plan.restSeconds || workout.restSeconds === plan.restSeconds))
  return (
    isSameSeries && withoutNoise(definingMeasurement(workout)) === withoutNoise(definingMeasurement(plan))
  )
}

/** Whether a workout was logged for a plan, and is what that says by now; without a plan, whether it was for none. */
export const isAsPlanned = (workout: Workout, plan: WorkoutSpec | undefined): boolean =>
  workout.workoutSpecId === plan?.id && (!plan || matchesWorkout(workout, plan))

/** Meters per second over all intervals, or 0. */
export function paceValue(workout: CoreWorkout): number {
  const seconds = intervalTotalWorkingSeconds(workout)
  return seconds === 0 ? 0 : intervalTotalMeters(workout) / seconds
}

const paceText = (workout: CoreWorkout) =>
  splitOfMeters(
    defaultPaceSplit[workout.activity],
    intervalTotalMeters(workout),
    intervalTotalWorkingSeconds(workout),
  )

/** 2:00, in the way of its sport; - without a distance and a time */
export const displayPace = (workout: CoreWorkout): string => paceText(workout) ?? '-'

/** 2:00 /500m */
export function displayPaceWithUnit(workout: CoreWorkout): string {
  const text = paceText(workout)
  return text ? withSuffix(text, defaultPaceSplit[workout.activity]) : '-'
}

/** By how many seconds per split the other workout was slower; 0 for sports that speak of speed. */
export function getPaceChange(workout: CoreWorkout, other: CoreWorkout): number {
  const [own = 0, others = 0] = [workout, other].map((each) => clockSeconds(displayPace(each)))
  return own === 0 || others === 0 ? 0 : others - own
}

const clockSeconds = (text: string) =>
  text.includes(':') ? text.split(':').reduce((total, part) => total * 60 + Number(part), 0) : 0

/** 1h 5m, all intervals together; - without a time */
export const formattedWorkoutTime = (workout: Workout): string =>
  workout.workingSeconds ? formattedTime(intervalTotalWorkingSeconds(workout) || workout.workingSeconds) : '-'

/** 24.0 */
export const strokeRateOrDash = ({ strokeRate }: Workout): string =>
  strokeRate ? (Number.isInteger(strokeRate) ? strokeRate.toFixed(1) : String(strokeRate)) : '-'
/** 7/10 */
export const effortOrDash = ({ effort }: Workout): string => (effort ? `${effort}/10` : '-')
/** 203 */
export const wattsOrDash = ({ watts }: Workout): string => (watts ? String(Math.round(watts)) : '-')
export const notesOrDash = ({ notes }: Workout): string => (isNullOrEmpty(notes) ? '-' : notes)

const heartRateOrDash = (rate = 0) => (rate > 0 ? String(Math.trunc(rate)) : '-')
export const displayMaximumHeartRate = ({ maxHeartRate }: Workout): string => heartRateOrDash(maxHeartRate)
export const displayAverageHeartRate = ({ avgHeartRate }: Workout): string => heartRateOrDash(avgHeartRate)

/** By how many percent the power was above its target, or below it when negative. */
export const accuracy = ({ watts, targetMetric }: Workout): number | undefined =>
  watts && targetMetric ? ((watts - targetMetric) / targetMetric) * 100 : undefined

/** The day of a workout: 3/05/24 */
export const timeStampShortFormat = ({ date }: Workout): string => format(fromCalendarDate(date), 'M/dd/yy')

/** Morning Row; Evening Workout */
export function titleHint(activity: WorkoutActivity, time: number): string {
  const hour = new Date(time).getHours()
  const part = hour < 12 ? 'Morning' : hour < 15 ? 'Lunch' : hour < 18 ? 'Afternoon' : 'Evening'
  return `${part} ${activity === 'other' ? 'Workout' : activities[activity].noun}`
}

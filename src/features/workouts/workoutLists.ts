import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import { type CoreWorkout, definingMeasurement } from './workout'
import { isInterval } from './workoutTypes'

/** Names somebody's workouts in a period; for a campaign only those that count for it. */
export interface ActivitiesList {
  readonly uid: number
  readonly range: TimeSeriesRange
  readonly campaignId?: number
}

export const activitiesKey = ({ uid, range: { start, end }, campaignId }: ActivitiesList): string =>
  [uid, start, end, ...(campaignId === undefined ? [] : [campaignId])].join('-')

/** How an athlete, or without one the team, did in workouts of the same kind as this one. */
export interface PastResults {
  readonly workout: CoreWorkout
  readonly uid?: number
}

/** The same for all workouts of one kind. */
export function pastResultsKey({ workout, uid }: PastResults): string {
  const { activity, activityType, workoutType, intervalCount, restSeconds } = workout
  const kind = [activity, activityType, workoutType, definingMeasurement(workout)]
  return [...kind, ...(isInterval(workoutType) ? [intervalCount, restSeconds] : []), uid ?? 'team'].join('-')
}

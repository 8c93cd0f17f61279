import { pick } from '../../lib/pick'
import { specFields, type WorkoutSpecInfo } from '../calendar/calendarEntryInfo'
import type { GroupSport } from '../groups/group'
import { activities, teamActivities, type WorkoutActivity } from '../workouts/activity'
import type { WorkoutSpec } from '../workouts/workout'
import { isInterval, isTime, type WorkoutType } from '../workouts/workoutTypes'

/** What a team of this sport plans at first: a time, in its own sport. */
export const newPlan = (sport: GroupSport): WorkoutSpecInfo => ({
  activity: teamActivities[sport],
  workoutType: 'singleTime',
})

/** A stored plan as a form changes it. */
export const planFrom = (spec: WorkoutSpec): WorkoutSpecInfo => pick(spec, specFields)

/** Without a distance an activity is only planned by time. */
export const setActivity = (plan: WorkoutSpecInfo, activity: WorkoutActivity): WorkoutSpecInfo =>
  activities[activity].hasDistance
    ? { ...plan, activity }
    : { activity, workoutType: 'singleTime', workingSeconds: plan.workingSeconds }

/** Keeps only what the type has. */
export const setType = (plan: WorkoutSpecInfo, workoutType: WorkoutType): WorkoutSpecInfo => ({
  ...plan,
  workoutType,
  ...(isTime(workoutType) ? { meters: undefined } : { workingSeconds: undefined }),
  ...(!isInterval(workoutType) && { intervalCount: undefined, restSeconds: undefined }),
})

/** Whether it says all that its type needs. */
export function isComplete({ workoutType, meters, workingSeconds, intervalCount }: WorkoutSpecInfo): boolean {
  const measure = isTime(workoutType) ? workingSeconds : meters
  return Boolean(measure) && (!isInterval(workoutType) || Boolean(intervalCount))
}

/** Whether both plan the same; nothing and 0 are the same, too. */
export const isSamePlan = (plan?: WorkoutSpecInfo, other?: WorkoutSpecInfo): boolean =>
  specFields.every((field) => (plan?.[field] || undefined) === (other?.[field] || undefined))

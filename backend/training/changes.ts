import { type Workout, WorkoutSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import type { UpdateWorkoutRequest } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { masked, mentionsAfter, replaced } from '../updates'

/** The fields that an update sets or clears by their own names. */
const fields = [
  'timestamp',
  'name',
  'meters',
  'workingSeconds',
  'strokeRate',
  'watts',
  'effort',
  'location',
  'notes',
  'intervalCount',
  'restSeconds',
  'targetMetric',
  'targetUnits',
  'avgHeartRate',
  'maxHeartRate',
  'endHeartRate',
  'totalCalories',
  'workoutSpecId',
  'calendarId',
  'activity',
  'workoutType',
  'activityType',
]
/** What an update changes in other ways, or in other records. */
const others = ['images', 'mentions', 'clearIntegration', 'sharedWith', 'addGroups', 'removeGroups']

/** A workout with its own fields as an update wants them. */
export function changed(before: Workout, { updateMask, ...request }: UpdateWorkoutRequest): Workout {
  const paths = (updateMask?.paths ?? []).map((path) => (path === 'workout_type' ? 'workoutType' : path))
  const own = paths.filter((path) => !others.includes(path))
  const workout = masked(
    WorkoutSchema,
    before,
    { ...request, updateMask: updateMask && { ...updateMask, paths: own } },
    fields,
  )
  if (paths.includes('images'))
    workout.images = replaced(workout.images, request.removeImages, request.addImages)
  if (paths.includes('mentions')) workout.mentions = mentionsAfter(workout.mentions, request)
  // On another day it earns its points anew.
  if (paths.includes('timestamp')) workout.campaignId = workout.points = undefined
  // Its id stays, so that the service doesn't bring it a second time.
  if (paths.includes('clearIntegration')) workout.integrationType = undefined
  return workout
}

import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import type { Tables } from '../tables'

// What was trained together: each athlete has a workout of their own, and all the others name the first as their parent.

type Place = Pick<Workout, 'id' | 'parentId'>

/** The id of the first workout, by which those that were done together are known. */
export const firstIdOf = ({ id, parentId }: Place): number => parentId ?? id ?? 0

/** Everybody's workout of a training, the first one first. */
export function doneTogether({ workouts }: Tables, workout: Place): Workout[] {
  const id = firstIdOf(workout)
  return [workouts.get(id), ...workouts.by('parentId', id)].filter((each) => each !== undefined)
}

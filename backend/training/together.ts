import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { firstIdOf } from '../../src/features/workouts/together'
import type { Tables } from '../tables'

/** Everybody's workout of a training, the first one first. */
export function doneTogether({ workouts }: Tables, workout: Pick<Workout, 'id' | 'parentId'>): Workout[] {
  const id = firstIdOf(workout)
  return [workouts.get(id), ...workouts.by('parentId', id)].filter((each) => each !== undefined)
}

import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import type { Tables } from '../tables'

/** The id of a training's first workout, which all the others name as their parent. */
export const firstIdOf = ({ id, parentId }: Pick<Workout, 'id' | 'parentId'>): number => parentId ?? id ?? 0

/** Everybody's workout of a training, the first one first. */
export function doneTogether({ workouts }: Tables, workout: Pick<Workout, 'id' | 'parentId'>): Workout[] {
  const id = firstIdOf(workout)
  return [workouts.get(id), ...workouts.by('parentId', id)].filter((each) => each !== undefined)
}

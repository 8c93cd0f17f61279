import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { removeComments } from '../services/comments'
import type { Tables } from '../tables'
import { hideWorkout, removePosts } from './sharing'
import { doneTogether } from './together'

/**
 * Removes somebody's workout, or those of a training that are meant. The others who took part keep theirs, and the next of
 * them is the first now.
 */
export function removeWorkout(
  tables: Tables,
  workout: Workout,
  isMeant = ({ id }: Workout) => id === workout.id,
): void {
  const all = doneTogether(tables, workout)
  const gone = all.filter(isMeant)
  for (const { id = 0 } of gone) {
    hideWorkout(tables, id)
    tables.workouts.delete(id)
  }
  const uids = gone.map(({ uid }) => uid)
  const others = all.filter((other) => !gone.includes(other))
  for (const other of others) {
    const parentId = other === others[0] ? undefined : others[0]?.id
    const sharedWith = other.sharedWith.filter((one) => !uids.includes(one))
    tables.workouts.put(other.id ?? 0, { ...other, parentId, sharedWith })
  }
}

/** Removes all that somebody has trained, posted, said and liked, in all teams. */
export function removeContributions(tables: Tables, uid: number): void {
  for (const workout of tables.workouts.by('uid', uid)) removeWorkout(tables, workout)
  removePosts(tables, uid)
  removeComments(tables, tables.comments.by('uid', uid))
  for (const { id = 0 } of tables.likes.by('uid', uid)) tables.likes.delete(id)
}

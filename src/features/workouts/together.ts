import type { Workout } from './workout'

// Training together: each athlete has a workout of their own, and all the others name the first as their parent.

type Place = Partial<Pick<Workout, 'id' | 'parentId'>>

/** The id of the first workout, by which those that were done together are known. */
export const firstIdOf = ({ id, parentId }: Place): number => parentId ?? id ?? 0

/** The workouts among these that were done together with one of them, which is among them. */
export function trainingOf(workouts: Readonly<Record<number, Workout>>, id: number): readonly Workout[] {
  const workout = workouts[id]
  return workout ? Object.values(workouts).filter((each) => firstIdOf(each) === firstIdOf(workout)) : []
}

/** Names the card on which a workout stands with those that were done with it: on the same day, and the same sport. */
export const cardOf = (workout: Workout): string =>
  [firstIdOf(workout), workout.date, workout.activity].join()

/** The first one stands before the others, and where it can't be seen whoever's was added next stands for all. */
export const inOrder = (one: Workout, other: Workout): number =>
  Number(one.parentId !== undefined) - Number(other.parentId !== undefined) || one.id - other.id

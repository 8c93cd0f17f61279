import { useNavigation } from '../../navigation'
import type { Workout } from '../workouts/workout'
import { WorkoutRoute } from './feedRoutes'

/** Opens the page of a logged workout. */
export function useOpenWorkout() {
  const navigate = useNavigation()
  return ({ id: workoutId, workoutSpecId }: Workout): void =>
    void navigate.push(WorkoutRoute, { workoutId, workoutSpecId })
}

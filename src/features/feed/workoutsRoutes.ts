import { route } from '../../navigation'
import type { PastResultsTab } from '../workouts/pastResults'

export const WorkoutRoute = route<{
  workoutId?: number
  workoutSpecId?: number
  commentId?: number
  initialTab?: PastResultsTab
}>('WorkoutRoute', {
  page: () => import('./WorkoutPage'),
})

export const workoutsRoutes = [WorkoutRoute]

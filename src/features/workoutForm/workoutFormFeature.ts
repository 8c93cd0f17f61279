import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import * as routes from './workoutFormRoutes'

export const workoutFormFeature: Feature = {
  pages: pages(routes, {
    CreateWorkoutRoute: () => import('./CreateWorkoutPage'),
    WorkoutFormBottomSheetRoute: () => import('./WorkoutFormBottomSheet'),
  }),
}

import { route } from '../../navigation'

export const CreateWorkoutRoute = route<{
  workoutId?: number
  workoutSpecId?: number
  calendarId?: number
  focusNotes?: boolean
  addPhotosPush?: boolean
  pushedFromPostMenu?: boolean
  pushedFromWorkoutFormBottomSheet?: boolean
}>('CreateWorkoutRoute', {
  page: () => import('./CreateWorkoutPage'),
})

export const workoutFormRoutes = [CreateWorkoutRoute]

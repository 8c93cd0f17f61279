import { panel } from '../../design/views/panel'
import { noTransition, route } from '../../navigation'
import { isSignedIn } from '../auth/authSelectors'
import type { WorkoutInfo } from '../workouts/workoutInfo'

interface CreateWorkoutArgs {
  /** Edits this one. */
  readonly workoutId?: number
  /** Records what was planned for the event. */
  readonly workoutSpecId?: number
  /** The event that it was done for. */
  readonly calendarId?: number
  readonly focusNotes?: boolean
  /** Begins with picking photos. */
  readonly addPhotosPush?: boolean
  /** The content of another form of this workout, to go on with. */
  readonly draft?: WorkoutInfo
}

export const CreateWorkoutRoute = route<CreateWorkoutArgs>('CreateWorkoutRoute', panel)

interface WorkoutFormBottomSheetArgs {
  readonly workoutId: number
  /** The notification of the workout; marked as read once the sheet has closed. */
  readonly notificationId?: number
}

/**
 * Lets an athlete complete a workout that an integration imported. The sheet loads, saves and says so by itself, and
 * stays away for any other workout.
 */
export const WorkoutFormBottomSheetRoute = route<WorkoutFormBottomSheetArgs>('WorkoutFormBottomSheetRoute', {
  transition: noTransition,
  opaque: false,
  guards: [
    async ({ args, store }) => {
      if (!isSignedIn(store)) return false
      const { PrepareWorkoutForm } = await import('./workoutFormOperations')
      const result = await store.dispatch(PrepareWorkoutForm(args))
      return PrepareWorkoutForm.fulfilled.match(result) && result.payload.isImported
    },
  ],
})

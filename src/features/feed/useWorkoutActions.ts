import { showDeleteDialog } from '../../design/dialogs/dialogs'
import { DeleteIcon, EditIcon, ShareIcon } from '../../design/icons'
import { HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import { useNavigation, usePage } from '../../navigation'
import { useAppDispatch } from '../../store/hooks'
import { CreateWorkoutRoute } from '../workoutForm/workoutFormRoutes'
import type { Workout } from '../workouts/workout'
import { DeleteWorkout } from '../workouts/workoutsOperations'
import { shareItem } from './feedItemActions'

/** What can be done with a workout on its page. */
export function useWorkoutActions() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()

  const share = (workout: Workout) => dispatch(shareItem({ workout }))

  const edit = ({ id: workoutId, workoutSpecId }: Workout) =>
    navigate.push(CreateWorkoutRoute, { workoutId, workoutSpecId })

  async function remove({ id: workoutId }: Workout, announcementId: number | undefined) {
    if (!(await showDeleteDialog('workout'))) return
    const result = await dispatch(DeleteWorkout({ workoutId, announcementId }))
    if (DeleteWorkout.fulfilled.match(result)) close()
  }

  async function showOptions(workout: Workout, announcementId: number | undefined) {
    const chosen = await HXOptionsModal.show('Workout Options', [
      { title: 'Share', icon: ShareIcon, run: () => share(workout) },
      { title: 'Edit', icon: EditIcon, run: () => edit(workout) },
      {
        title: 'Delete',
        icon: DeleteIcon,
        isDestructive: true,
        run: () => remove(workout, announcementId),
      },
    ])
    await chosen?.run()
  }

  return { share, edit, remove, showOptions }
}

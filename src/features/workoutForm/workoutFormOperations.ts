import { load } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { ListWorkoutSpecs } from '../calendar/calendarOperations'
import { takeStoredFiles } from '../files/filesOperations'
import { selectedTeam } from '../groups/groupsSelectors'
import { ListUsers } from '../users/usersOperations'
import type { WorkoutInfo } from '../workouts/workoutInfo'
import { GetWorkout, ListGroupWorkouts } from '../workouts/workoutsOperations'
import { editedWorkout } from './workoutForm'
import { selectCommonTeams } from './workoutFormSelectors'

/** Loads what the form of a stored workout needs. */
export const PrepareWorkoutForm = load(
  'PrepareWorkoutForm',
  async ({ workoutId }: { workoutId: number }, { dispatch }) => {
    const [{ sharedWith, integrationType }] = await Promise.all([
      // On a laptop that stays open, others who took part may have changed it since.
      dispatch(GetWorkout({ workoutId })).unwrap(),
      // Without them it could be taken out of its teams by accident.
      dispatch(ListGroupWorkouts({ workoutId })).unwrap(),
    ])
    await dispatch(ListUsers({ userIds: sharedWith }))
    return { isImported: integrationType !== undefined }
  },
  { pendingId: ({ workoutId }) => `PrepareWorkoutForm-${workoutId}` },
)

/** Begins to edit a workout: gives its form, with its pictures as files. Nothing while it isn't prepared. */
export const editWorkout =
  (workoutId: number) =>
  (dispatch: AppDispatch, getState: () => AppState): WorkoutInfo | undefined => {
    const state = getState()
    const workout = state.workouts.workouts[workoutId]
    const groups = state.workouts.workoutGroups[workoutId]
    if (!workout || !groups) return undefined
    const images = dispatch(takeStoredFiles(workout.images))
    return editedWorkout(workout, { images, groups, teamsOf: (uid) => selectCommonTeams(state, uid) })
  }

/** Loads what a coach planned, to be recorded as done. */
export const StartRecordCoachAssignment = load(
  'StartRecordCoachAssignment',
  async ({ workoutSpecId }: { workoutSpecId: number }, { state, dispatch }) => {
    const loaded = state.calendar.workoutSpecs[workoutSpecId]
    if (loaded) return loaded
    const groupId = selectedTeam(state)
    const [spec] = await dispatch(ListWorkoutSpecs({ groupId, workoutSpecIds: [workoutSpecId] })).unwrap()
    if (!spec) throw new Error('This workout is no longer planned')
    return spec
  },
  { pendingId: ({ workoutSpecId }) => `StartRecordCoachAssignment-${workoutSpecId}` },
)

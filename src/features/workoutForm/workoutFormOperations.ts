import { operation } from '../../store/operation'
import { ListWorkoutSpecs } from '../calendar/calendarOperations'
import { SetFile, storedFile } from '../files/filesOperations'
import { ListUsers } from '../users/usersOperations'
import type { WorkoutInfo } from '../workouts/workoutInfo'
import { GetWorkout, ListGroupWorkouts } from '../workouts/workoutsOperations'
import { editedWorkout } from './workoutForm'
import { selectCommonTeams } from './workoutFormSelectors'

/** Loads a stored workout into a form. */
export const EditWorkout = operation(
  'EditWorkout',
  async ({ workoutId }: { workoutId: number }, { state, getState, dispatch }): Promise<WorkoutInfo> => {
    const stored = state.workouts.workouts[workoutId]
    const [workout, shown] = await Promise.all([
      stored ?? dispatch(GetWorkout({ workoutId })).unwrap(),
      // Without them it could be taken out of its teams by accident.
      dispatch(ListGroupWorkouts({ workoutId })).unwrap(),
    ])
    await dispatch(ListUsers({ userIds: workout.sharedWith }))
    const files = workout.images.map(storedFile)
    for (const file of files) dispatch(SetFile(file))
    return editedWorkout(workout, {
      images: files.map(({ id }) => id),
      groups: shown.map(({ groupId }) => groupId),
      teamsOf: (uid) => selectCommonTeams(getState(), uid),
    })
  },
  { pendingId: ({ workoutId }) => `EditWorkout-${workoutId}`, failure: 'page' },
)

/** Loads what a coach planned, to be recorded as done. */
export const StartRecordCoachAssignment = operation(
  'StartRecordCoachAssignment',
  async ({ workoutSpecId }: { workoutSpecId: number }, { state, dispatch }) => {
    const loaded = state.calendar.workoutSpecs[workoutSpecId]
    if (loaded) return loaded
    const groupId = state.groups.selectedGroup
    if (groupId === undefined) throw new Error('Please select a team first')
    const [spec] = await dispatch(ListWorkoutSpecs({ groupId, workoutSpecIds: [workoutSpecId] })).unwrap()
    if (!spec) throw new Error('This workout is no longer planned')
    return spec
  },
  { pendingId: ({ workoutSpecId }) => `StartRecordCoachAssignment-${workoutSpecId}`, failure: 'page' },
)

import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { selectUrls } from '../files/filesSelectors'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import { type KnownWorkout, taggedAthletes, teamChanges, type WorkoutInfo } from './workoutInfo'
import { CreateWorkout, GetWorkout, ListGroupWorkouts, UpdateWorkout } from './workoutsOperations'

/** Logs a workout, or saves the change of one, and gives the stored one. */
const send =
  ({ id: idempotencyKey, type, parentId: workoutId = 0, info }: SubmissionOf<'workout'>) =>
  (dispatch: AppDispatch) => ({
    async unwrap(): Promise<Workout> {
      if (type === 'create')
        return (await dispatch(quietly(CreateWorkout({ info, idempotencyKey }))).unwrap()).workout
      // A workout that an older build has left on the device doesn't say how its form began.
      const before = info.before ?? (await dispatch(GetWorkout({ workoutId })).unwrap())
      return dispatch(quietly(UpdateWorkout({ before, info }))).unwrap()
    },
  })

/** Gives a stored workout, and the teams that see it, what its form says now. */
const change =
  ({ type, info }: SubmissionOf<'workout'>, workout: Workout, words: WorkoutInfo) =>
  (dispatch: AppDispatch, getState: () => AppState) => ({
    async unwrap(): Promise<Workout> {
      const isNew = type === 'create'
      const before = isNew ? workout : lastSaid(words, workout, getState())
      const groups = isNew ? await dispatch(loadTeams(workout.id)) : words.groups
      const changed = { ...info, ...teamChanges(groups, info.groups) }
      return dispatch(quietly(UpdateWorkout({ before, info: changed }))).unwrap()
    },
  })

/** The workout as the last try had it. What others have changed in it differs from the form, too, but stays. */
const lastSaid = (words: WorkoutInfo, { id }: Workout, state: AppState): KnownWorkout => ({
  ...words,
  id,
  images: selectUrls(state, words.images),
  sharedWith: taggedAthletes(words),
})

const loadTeams = (workoutId: number) => async (dispatch: AppDispatch) =>
  (await dispatch(ListGroupWorkouts({ workoutId })).unwrap()).map(({ groupId }) => groupId)

export const workoutSender: Sender<'workout'> = {
  send,
  failed: 'Your workout could not be saved',
  rewrite: { change },
}

import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import { CreateWorkout, GetWorkout, UpdateWorkout } from './workoutsOperations'

/** Logs a workout, or saves the change of one, and gives the stored one. */
const send =
  ({ id: idempotencyKey, type, info }: SubmissionOf<'workout'>) =>
  (dispatch: AppDispatch, getState: () => AppState) => ({
    async unwrap(): Promise<Workout> {
      if (type === 'create')
        return (await dispatch(quietly(CreateWorkout({ info, idempotencyKey }))).unwrap()).workout
      const { id: workoutId = 0 } = info
      if (!getState().workouts.workouts[workoutId]) await dispatch(GetWorkout({ workoutId })).unwrap()
      return dispatch(quietly(UpdateWorkout({ info }))).unwrap()
    },
  })

export const workoutSender: Sender<'workout'> = {
  send,
  failed: 'Your workout could not be saved',
  rewrite: { change: ({ info }, { id }: Workout) => quietly(UpdateWorkout({ info: { ...info, id } })) },
}

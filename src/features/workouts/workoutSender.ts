import { quietly } from '../../store/operation'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import { CreateWorkout, UpdateWorkout } from './workoutsOperations'

/** Logs a workout, or saves the change of one, and gives the stored one. */
const send =
  ({ id: idempotencyKey, info }: SubmissionOf<'workout'>) =>
  (dispatch: AppDispatch) => ({
    async unwrap(): Promise<Workout> {
      const { before } = info
      if (before) return dispatch(quietly(UpdateWorkout({ before, info }))).unwrap()
      return (await dispatch(quietly(CreateWorkout({ info, idempotencyKey }))).unwrap()).workout
    },
  })

export const workoutSender: Sender<'workout'> = {
  send,
  failed: 'Your workout could not be saved',
  rewrite: { change: ({ info }, before: Workout) => quietly(UpdateWorkout({ before, info })) },
}

import { quietly } from '../../store/operation'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import { CreateWorkout, GetWorkout, UpdateWorkout } from './workoutsOperations'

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

export const workoutSender: Sender<'workout'> = {
  send,
  failed: 'Your workout could not be saved',
  rewrite: { change: ({ info }, before: Workout) => quietly(UpdateWorkout({ before, info })) },
}

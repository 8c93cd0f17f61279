import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import type { WorkoutInfo } from './workoutInfo'
import { CreateWorkout, GetWorkout, UpdateWorkout } from './workoutsOperations'

/** Logs a workout, or saves the change of one, and gives the stored one. */
const send =
  ({ id: idempotencyKey, type, info, isRewritten }: SubmissionOf<'workout'>) =>
  (dispatch: AppDispatch, getState: () => AppState) => {
    const update = (change: WorkoutInfo) => dispatch(quietly(UpdateWorkout({ info: change }))).unwrap()
    return {
      async unwrap(): Promise<Workout> {
        if (type === 'update') {
          const { id: workoutId = 0 } = info
          if (!getState().workouts.workouts[workoutId]) await dispatch(GetWorkout({ workoutId })).unwrap()
          return update(info)
        }
        const { workout } = await dispatch(quietly(CreateWorkout({ info, idempotencyKey }))).unwrap()
        // What the gateway has may be the earlier try.
        return isRewritten ? update({ ...info, id: workout.id }) : workout
      },
    }
  }

export const workoutSender: Sender<'workout'> = { send, failed: 'Your workout could not be saved' }

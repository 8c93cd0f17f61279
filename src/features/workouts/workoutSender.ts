import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { selectUrls } from '../files/filesSelectors'
import { baseOf } from '../outbox/baseOf'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import { athleteOf, taggedAthletes, teamChanges, type WorkoutInfo } from './workoutInfo'
import {
  CreateWorkout,
  DeleteWorkout,
  ListGroupWorkouts,
  ListWorkouts,
  UpdateWorkout,
} from './workoutsOperations'

/** Logs a workout, or saves the change of one, and gives the stored one. */
const send =
  ({ id: submissionId, info, unanswered = [] }: SubmissionOf<'workout'>) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<Workout> => {
    if (!info.before) {
      const creation = CreateWorkout({ info, idempotencyKey: submissionId })
      return (await dispatch(quietly(creation)).unwrap()).workout
    }
    const recordOf = (words: WorkoutInfo) => ({
      ...words,
      images: selectUrls(getState(), words.images),
      sharedWith: taggedAthletes(words),
    })
    const before = baseOf(
      { ...info.before, groups: info.savedGroups },
      unanswered.map(recordOf),
      recordOf(info),
    )
    const changed = { ...info, ...teamChanges(before.groups, info.groups) }
    return dispatch(quietly(UpdateWorkout({ before, info: changed, submissionId }))).unwrap()
  }

/** Gives a new workout, and the teams that see it, what its form says now. */
const change =
  ({ info }: SubmissionOf<'workout'>, before: Workout) =>
  async (dispatch: AppDispatch): Promise<Workout> => {
    const shown = await dispatch(ListGroupWorkouts({ workoutId: before.id })).unwrap()
    const groups = shown.map(({ groupId }) => groupId)
    const changed = { ...info, ...teamChanges(groups, info.groups) }
    return dispatch(quietly(UpdateWorkout({ before, info: changed }))).unwrap()
  }

/** Loads the workouts among which it would be. */
const load =
  ({ info, unanswered = [info] }: SubmissionOf<'workout'>) =>
  (dispatch: AppDispatch, getState: () => AppState) => {
    const [words = info] = unanswered
    const uid = athleteOf(words, getState().auth.userId ?? 0) ?? 0
    return dispatch(ListWorkouts({ uid, refresh: true }))
  }

/** Others who take part get workouts of their own, which don't follow a change. */
function fixed(info: WorkoutInfo) {
  const athletes = taggedAthletes(info)
  return athletes.length > 1 ? info : athletes
}

export const workoutSender: Sender<'workout'> = {
  send,
  failed: 'Your workout could not be saved',
  change,
  fixed,
  delete: ({ id: workoutId }: Workout) => quietly(DeleteWorkout({ workoutId, isForAll: true })),
  trace: {
    load,
    find: ({ workouts }, { id, requestId = id }) =>
      Object.values(workouts.workouts).find(({ idempotencyKey }) => idempotencyKey === requestId),
  },
}

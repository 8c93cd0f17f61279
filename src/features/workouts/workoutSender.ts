import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { takeStoredFiles } from '../files/filesOperations'
import { selectUrls } from '../files/filesSelectors'
import { noTeam } from '../groups/group'
import { baseOf } from '../outbox/baseOf'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import type { Workout } from './workout'
import { emptyWorkoutInfo, taggedAthletes, teamChanges, type WorkoutInfo } from './workoutInfo'
import { CreateWorkout, DeleteWorkout, ListGroupWorkouts, UpdateWorkout } from './workoutsOperations'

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

/** The form of a change as it began. */
function begun(info: WorkoutInfo, dispatch: AppDispatch): WorkoutInfo {
  const { before, savedGroups } = info
  if (!before) return info
  const images = dispatch(takeStoredFiles(before.images))
  const people = { groups: savedGroups, savedGroups, tags: { [noTeam]: before.sharedWith } }
  return { ...emptyWorkoutInfo, ...before, ...people, before, images }
}

/** Others who take part get workouts of their own, which don't follow a change, and neither do words to these. */
function fixed(info: WorkoutInfo, { auth }: AppState) {
  const athletes = taggedAthletes(info)
  return athletes.some((uid) => uid !== auth.userId) ? info : athletes
}

export const workoutSender: Sender<'workout'> = {
  send,
  asksOverForm: true,
  change,
  fixed,
  delete: ({ id: workoutId }: Workout) => quietly(DeleteWorkout({ workoutId, isForAll: true })),
  // No team of this number is shown anything.
  blank: (info) => ({ ...info, images: [], groups: [noTeam] }),
  begun,
}

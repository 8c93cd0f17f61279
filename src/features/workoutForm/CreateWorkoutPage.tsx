/*
 * Shows the whole workout form as soon as its first contents are known, and decides what follows a
 * save. useStart makes the contents at once from a draft or for a blank workout; for a stored or
 * planned one it loads them in an effect, while the loading page shows a failure and offers a
 * retry. The saved workout then goes to the function from useCompletion, which leads back to the
 * feed and may push a page that celebrates.
 */
import { useEffect, useState } from 'react'
import { LoadingPage } from '../../design/views/LoadingPage'
import { isToday } from '../../lib/dates'
import { now } from '../../lib/now'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore, useFailure } from '../../store/hooks'
import { WorkoutCompletionRoute } from '../campaign/campaignRoutes'
import { selectSelectedGroup } from '../groups/groupsSelectors'
import { SetTab } from '../home/home'
import { StreakCompletionCheckRoute } from '../streaks/streaksRoutes'
import { useStreaks } from '../streaks/useStreaks'
import { teamActivities } from '../workouts/activity'
import type { Workout } from '../workouts/workout'
import { CreateWorkoutForm } from './components/CreateWorkoutForm'
import { useTeamsPlansLoaded } from './useTeamsPlansLoaded'
import { formOf, newWorkout, recordedSpec, type WorkoutForm } from './workoutForm'
import { editWorkout, PrepareWorkoutForm, StartRecordCoachAssignment } from './workoutFormOperations'
import type { CreateWorkoutRoute } from './workoutFormRoutes'

/** Where a workout is logged, recorded as planned, or changed. */
export default function CreateWorkoutPage(args: ArgsOf<typeof CreateWorkoutRoute>) {
  const { workoutId, workoutSpecId, draft, focusNotes, addPhotosPush } = args
  const title =
    workoutId !== undefined ? 'Edit Workout' : workoutSpecId !== undefined ? 'Log Workout' : 'New Workout'
  usePageTitle(title)
  const { start, failure, load } = useStart(args)
  const complete = useCompletion()
  useTeamsPlansLoaded()

  if (start)
    return (
      <CreateWorkoutForm
        start={start}
        isDraft={draft !== undefined}
        focusNotes={focusNotes}
        addPhotosPush={addPhotosPush}
        onSaved={(workout) => void complete(workout, workoutId === undefined)}
      />
    )
  return <LoadingPage title={title} failure={failure} onRetry={load} />
}

/** The beginning of the form: nothing until a stored or planned workout is loaded. */
function useStart({ workoutId, workoutSpecId, calendarId, draft }: ArgsOf<typeof CreateWorkoutRoute>) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const { analytics } = useAppServices()
  // A failure is found by the pending id of the operation, so the arguments here have to equal
  // those that load dispatches. A blank workout dispatches neither, but a hook can't be skipped,
  // so it looks under spec 0.
  const failure = useFailure(
    workoutId === undefined
      ? StartRecordCoachAssignment.pendingId({ workoutSpecId: workoutSpecId ?? 0 })
      : PrepareWorkoutForm.pendingId({ workoutId }),
  )
  // A function, not a value: recordedSpec gets the teams and the user as they are after the load,
  // not as they were at the first render.
  const beginning = () => {
    const { groups, auth } = getState()
    return { teams: groups.activeUserGroups, uid: auth.userId ?? 0, calendarId }
  }
  // The draft is checked first, so a page opened with both a workoutId and a draft begins with the
  // unsaved changes and loads nothing.
  const [start, setStart] = useState<WorkoutForm | undefined>(() => {
    if (draft) return formOf(draft)
    if (workoutId !== undefined || workoutSpecId !== undefined) return undefined
    const sport = selectSelectedGroup(getState())?.sport ?? 'rowing'
    return newWorkout(teamActivities[sport], beginning())
  })

  async function load() {
    if (workoutId !== undefined) {
      const result = await dispatch(PrepareWorkoutForm({ workoutId }))
      // The workout is turned into form contents only after its preparation was fulfilled. Without
      // a result start stays undefined, and the loading page remains.
      const info = PrepareWorkoutForm.fulfilled.match(result) && dispatch(editWorkout(workoutId))
      if (info) setStart(formOf(info))
    } else if (workoutSpecId !== undefined) {
      const result = await dispatch(StartRecordCoachAssignment({ workoutSpecId }))
      if (StartRecordCoachAssignment.fulfilled.match(result))
        setStart(recordedSpec(result.payload, beginning()))
    }
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page keeps its arguments
  useEffect(() => {
    // Changing a stored workout logs no start.
    if (workoutId === undefined)
      analytics.log(workoutSpecId === undefined ? 'log_manual_workout_start' : 'log_assigned_workout_start')
    if (!start) void load()
  }, [])
  return { start, failure, load: () => void load() }
}

/** Returns to the feed, and celebrates a new workout of one's own. */
function useCompletion() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const uid = useAppSelector(({ auth }) => auth.userId)
  // As the form was sent: what it saved counts by now.
  const didStreakToday = useStreaks({ startOnMonday: false })?.didStreakToday ?? false
  return async (workout: Workout, isNew: boolean) => {
    close()
    dispatch(SetTab('feed'))
    // The way ends here when the user goes on with what is written on another page.
    if (!(await navigate.toFirstPage())) return
    // The streak and the points belong to the athlete, so a workout logged for somebody else ends
    // at the feed, as does an edit.
    if (!isNew || workout.uid !== uid) return
    // With 12 points in a campaign the completion page comes first and is told whether to go on to
    // the streaks. With 0 points or no campaign, only a workout of today that finds no streak yet
    // gets the streak page.
    if (workout.points > 0 && workout.campaignId !== undefined)
      void navigate.push(WorkoutCompletionRoute, {
        workoutId: workout.id,
        navigateToStreaks: !didStreakToday,
      })
    else if (!didStreakToday && isToday(workout.timestamp, now()))
      void navigate.push(StreakCompletionCheckRoute, { delayAnimation: true })
  }
}

import { useLastShown } from '../../design/useLastShown'
import { isGone } from '../../lib/failure'
import { useAppSelector, usePending } from '../../store/hooks'
import { allOf, useLoaded } from '../../store/useLoaded'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { GetEvent } from '../calendar/calendarOperations'
import { selectLinkedEntry } from '../calendar/calendarSelectors'
import { usePeople } from '../users/usePeople'
import { namesIn } from '../workouts/workout'
import { GetGroupWorkout, GetWorkout } from '../workouts/workoutsOperations'
import { selectWorkout, selectWorkoutPost } from '../workouts/workoutsSelectors'

interface Ids {
  readonly workoutId?: number | undefined
  /** The plan; a logged workout names its own. */
  readonly workoutSpecId?: number | undefined
}

/** A logged workout with its plan, event and post, or a plan alone. */
export function useWorkoutDetails(ids: Ids) {
  const { workoutId } = ids
  const stored = useAppSelector((state) => selectWorkout(state, workoutId))
  const loading = useLoaded(GetWorkout, workoutId !== undefined && { workoutId })
  // Once its athlete has deleted it here the page leaves, and shows it until it is gone.
  const last = useLastShown(stored)
  const workout = isGone(loading.failure) ? undefined : last
  const workoutSpecId = ids.workoutSpecId ?? workout?.workoutSpecId
  const workoutSpec = useAppSelector(({ calendar }) => calendar.workoutSpecs[workoutSpecId ?? -1])
  const linkedEntry = useAppSelector((state) => selectLinkedEntry(state, workout?.calendarId, workoutSpecId))
  const post = useAppSelector((state) => selectWorkoutPost(state, workoutId ?? -1))

  const loaded = allOf(loading, useLoaded(GetEvent, eventOf(workout?.calendarId, workoutSpecId)))
  // A workout that is gone has neither.
  const ofWorkout = stored !== undefined && { workoutId: stored.id }
  useLoaded(GetAnnouncement, ofWorkout)
  useLoaded(GetGroupWorkout, ofWorkout)
  usePeople(workout ? namesIn([workout]) : [])
  const isLoading = usePending(
    GetWorkout.pendingId({ workoutId: workoutId ?? -1 }),
    GetEvent.pendingId({ workoutSpecId: workoutSpecId ?? -1 }),
  )
  return { ...loaded, workout, workoutSpec, linkedEntry, post, isLoading }
}

function eventOf(calendarId: number | undefined, workoutSpecId: number | undefined) {
  if (calendarId !== undefined) return { calendarId }
  return workoutSpecId !== undefined && { workoutSpecId }
}

import { useEffect, useEffectEvent, useState } from 'react'
import { useLastShown } from '../../design/useLastShown'
import { useAppDispatch, useAppSelector, useAppStore, useFailure, usePending } from '../../store/hooks'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { GetEvent } from '../calendar/calendarOperations'
import { selectLinkedEntry } from '../calendar/calendarSelectors'
import { ListUsers } from '../users/usersOperations'
import { GetGroupWorkout, GetWorkout } from '../workouts/workoutsOperations'
import { selectWorkout, selectWorkoutPost } from '../workouts/workoutsSelectors'

interface Ids {
  readonly workoutId?: number | undefined
  /** The plan; a logged workout names its own. */
  readonly workoutSpecId?: number | undefined
}

/** A logged workout with its plan, event and post, or a plan alone. Loads what isn't there yet. */
export function useWorkoutDetails(ids: Ids) {
  const { workoutId } = ids
  const stored = useAppSelector((state) => selectWorkout(state, workoutId))
  // Once it is deleted the page leaves, and shows it until it is gone.
  const workout = useLastShown(stored)
  const workoutSpecId = ids.workoutSpecId ?? workout?.workoutSpecId
  const workoutSpec = useAppSelector(({ calendar }) => calendar.workoutSpecs[workoutSpecId ?? -1])
  const linkedEntry = useAppSelector((state) => selectLinkedEntry(state, workout?.calendarId, workoutSpecId))
  const post = useAppSelector((state) => selectWorkoutPost(state, workoutId ?? -1))
  const { load, hasBegun } = useLoad(ids)

  const keys = [
    GetWorkout.pendingId({ workoutId: workoutId ?? -1 }),
    GetEvent.pendingId({ workoutSpecId: workoutSpecId ?? -1 }),
  ]
  const isLoading = usePending(...keys) || !hasBegun
  const failure = useFailure(...keys)
  return { workout, workoutSpec, linkedEntry, post, isLoading, failure, load }
}

function useLoad({ workoutId, workoutSpecId }: Ids) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const [hasBegun, setBegun] = useState(false)

  async function loadWorkout(workoutId: number) {
    const known = selectWorkout(getState(), workoutId)
    const result = known ? undefined : await dispatch(GetWorkout({ workoutId }))
    const workout = known ?? (result && GetWorkout.fulfilled.match(result) ? result.payload : undefined)
    if (!workout) return
    void dispatch(GetAnnouncement({ workoutId }))
    void dispatch(GetGroupWorkout({ workoutId }))
    void dispatch(ListUsers({ userIds: [workout.uid, ...workout.mentions] }))
    const { calendarEntries, workoutSpecs } = getState().calendar
    const { calendarId, workoutSpecId } = workout
    if (calendarId !== undefined && !calendarEntries[calendarId]) void dispatch(GetEvent({ calendarId }))
    else if (workoutSpecId !== undefined && !workoutSpecs[workoutSpecId])
      void dispatch(GetEvent({ workoutSpecId }))
  }

  function load() {
    if (workoutId !== undefined) void loadWorkout(workoutId)
    else if (workoutSpecId !== undefined && !getState().calendar.workoutSpecs[workoutSpecId])
      void dispatch(GetEvent({ workoutSpecId }))
    setBegun(true)
  }
  const start = useEffectEvent(load)
  useEffect(() => start(), [])
  return { load, hasBegun }
}

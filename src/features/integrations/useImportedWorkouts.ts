import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { useOnReturn } from '../../design/useOnReturn'
import { useNavigation, usePage } from '../../navigation'
import { useAppStore } from '../../store/hooks'
import { WorkoutFormBottomSheetRoute } from '../workoutForm/workoutFormRoutes'
import { findImportedWorkout, type ImportedWorkout } from './importedWorkouts'

/**
 * Asks the user to complete workouts that came from a watch or a logbook: one that is unread when the home page opens
 * or the app comes back, and those that the returned function is given. Each is asked about once, and one at a time.
 * `isSettled`: what the home page opens by itself at the start is open, or there is nothing.
 */
export function useImportedWorkouts(isSettled: boolean): (workout: ImportedWorkout) => void {
  const store = useAppStore()
  const navigate = useNavigation()
  const { isTop } = usePage()
  const [found, setFound] = useState<ImportedWorkout>()
  const asked = useRef(new Set<number>())

  const complete = useCallback(
    (workout: ImportedWorkout) => {
      const isAsking = navigate.stack.open.some(({ route }) => route === WorkoutFormBottomSheetRoute)
      if (isAsking || asked.current.has(workout.workoutId)) return
      asked.current.add(workout.workoutId)
      void navigate.push(WorkoutFormBottomSheetRoute, workout)
    },
    [navigate],
  )

  async function search() {
    const isCovered = navigate.stack.open.length > 1
    if (!isCovered) setFound(await findImportedWorkout(store))
  }
  const begin = useEffectEvent(search)
  useEffect(() => void begin(), [])
  useOnReturn(() => void search())

  // Pages over the home page come first.
  useEffect(() => {
    if (!found || !isTop || !isSettled) return
    setFound(undefined)
    complete(found)
  }, [found, isTop, isSettled, complete])
  return complete
}

import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { GetFeed } from '../feed/feedOperations'
import { useImportedWorkouts } from '../integrations/useImportedWorkouts'
import { useIncomingNotifications } from '../notifications/useIncomingNotifications'
import { useFirstPage } from './useFirstPage'

/**
 * What opens by itself over the home page, one thing at a time: first what a tapped notification leads to, else what
 * is due today, and then the workouts that a watch has sent.
 */
export function useHomeArrivals(): void {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const hasOpenedNotification = useIncomingNotifications({
    refreshFeed: () => groupId !== undefined && void dispatch(GetFeed({ groupId })),
    // A workout that arrives while the app is open is asked about at once.
    completeWorkout: (workout) => completeWorkout(workout),
  })
  const isSettled = useFirstPage(hasOpenedNotification)
  const completeWorkout = useImportedWorkouts(isSettled)
}

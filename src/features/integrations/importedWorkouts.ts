import type { AppStore } from '../../store/types'
import { until } from '../../store/until'
import { ListNotifications } from '../notifications/notificationsOperations'
import { GetWorkout } from '../workouts/workoutsOperations'

export interface ImportedWorkout {
  readonly workoutId: number
  /** The notification that told the user of it. */
  readonly notificationId: number
}

/** Finds the newest imported workout that the user was told of and hasn't looked at. */
export async function findImportedWorkout(
  store: Pick<AppStore, 'getState' | 'dispatch'>,
): Promise<ImportedWorkout | undefined> {
  const listed = await store.dispatch(ListNotifications({ refresh: true }))
  if (!ListNotifications.fulfilled.match(listed)) return undefined
  const uid = store.getState().auth.userId
  const unread = listed.payload.notifications
    .flatMap(({ id, data, read, createdAt, ...notification }) =>
      data.runtimeType === 'workoutShare' && !read && notification.uid === uid
        ? [{ workoutId: data.workoutId, notificationId: id, createdAt }]
        : [],
    )
    .sort((one, other) => other.createdAt - one.createdAt)

  // The list has gone on to load the workouts that it tells of.
  const keys = unread.map(({ workoutId }) => GetWorkout.pendingId({ workoutId }))
  await until(store, ({ pendingActions }) => !keys.some((key) => pendingActions[key]))
  const { workouts } = store.getState().workouts
  const found = unread.find(({ workoutId }) => workouts[workoutId]?.integrationType)
  return found && { workoutId: found.workoutId, notificationId: found.notificationId }
}

import { createAction } from '@reduxjs/toolkit'
import { loadIfOld } from '../../store/asked'
import { createNews } from '../../store/lateAnswers'
import { load, type OperationContext, operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { catchUpOnChats } from '../chats/chatsOperations'
import { ListGroups } from '../groups/groupsOperations'
import { ListUserMemberships } from '../memberships/membershipsOperations'
import { ListUsers, signedIn } from '../users/usersOperations'
import { GetWorkout } from '../workouts/workoutsOperations'
import type { Notification, ReadFilter, UnreadNotificationCount } from './notification'

interface ListNotificationsArgs {
  /** Begins again with the first page. */
  readonly refresh: boolean
}

async function listPage(
  { refresh }: ListNotificationsArgs,
  { state, getState, services, dispatch }: OperationContext,
) {
  const pageToken = refresh ? undefined : state.notifications.nextPageToken
  const page = await services.notifications.listNotifications({
    uid: signedIn(state).id,
    groupId: state.groups.selectedGroup,
    pageToken,
  })
  const senders = page.notifications.flatMap(({ senderId }) => senderId ?? [])
  const areSendersKnown = dispatch(ListUsers({ userIds: [...new Set(senders)] }))
  const shared = page.notifications.flatMap(({ data }) =>
    data.runtimeType === 'workoutShare' ? data.workoutId : [],
  )
  for (const workoutId of new Set(shared))
    if (!getState().workouts.workouts[workoutId]) void dispatch(GetWorkout({ workoutId }))
  // The senders are loaded, too: without one, a notification would seem to come from the app.
  await areSendersKnown
  return { ...page, pageToken }
}

/** Loads the first page of what the user was told of in the selected team. */
export const ListNotifications = load('ListNotifications', listPage, { scope: 'team' })

/** Loads the next page. */
export const ListNotificationsMore = load('ListNotificationsMore', listPage, { scope: 'team' })

/** A new notification has reached this device. It counts as unread; see that it isn't here already. */
export const GetNotificationSuccessful = createAction<Notification>('GetNotificationSuccessful')

export const GetUnreadNotificationCount = load('GetUnreadNotificationCount', (_, { services }) =>
  services.notifications.getUnreadCount(),
)

/** Loads what may have happened while this device heard nothing. */
export const catchUp = () => (dispatch: AppDispatch) => {
  void dispatch(GetUnreadNotificationCount())
  // Somebody may have another role by now, and a team another name.
  void dispatch(loadIfOld(ListGroups, undefined))
  void dispatch(loadIfOld(ListUserMemberships, undefined))
  dispatch(catchUpOnChats())
}

/** Tells how much is still unread in a team, after the user has read something on one of their devices. */
export const HeardOfReading = createNews<UnreadNotificationCount>('HeardOfReading')

/**
 * Marks all notifications as read that the filter means, also those that aren't loaded. Gives the number of those that are
 * left, and the ones that came in meanwhile: nobody knows whether that counts them.
 */
export const ReadNotifications = operation(
  'ReadNotifications',
  async (filter: ReadFilter, { state, getState, services }) => {
    const { until = Infinity } = filter
    const unread = await services.notifications.readNotifications(filter)
    const isNews = (one: Notification) => !one.read && one.createdAt > until && !isKnown(state, one)
    return { unread, news: Object.values(getState().notifications.notifications).filter(isNews) }
  },
  {
    pendingId: ({ until, ...which }) => `ReadNotifications-${JSON.stringify(which)}`,
    failure: 'nobody',
    isRepeated: true,
  },
)

/** Marks one notification as read. Only the gateway knows what is unread then. */
export const UpdateNotification = operation(
  'UpdateNotification',
  async ({ id }: { id: number }, { services, dispatch }) => {
    const notification = await services.notifications.updateNotification(id)
    void dispatch(GetUnreadNotificationCount())
    return notification
  },
  { failure: 'nobody' },
)

/** Whether a notification has reached this device already. */
export const isKnown = ({ notifications }: AppState, { id }: Pick<Notification, 'id'>): boolean =>
  notifications.notifications[id] !== undefined

import { createReducer, type Draft, isAnyOf } from '@reduxjs/toolkit'
import { toFailure } from '../../store/failures'
import type { NotificationToken } from '../auth/notificationToken'
import { CreateNotificationToken, ListenForNotificationTokens } from '../auth/notificationTokensOperations'
import { countAs, isMeant, type Notification, type UnreadNotificationCount } from './notification'
import {
  GetNotificationSuccessful,
  GetUnreadNotificationCount,
  HeardOfReading,
  ListNotifications,
  ListNotificationsMore,
  ReadNotifications,
  UpdateNotification,
} from './notificationsOperations'

export interface NotificationsState {
  readonly notifications: Readonly<Record<number, Notification>>
  /** The counts of unread things in each of the user's teams. */
  readonly groupsUnreadCount: Readonly<Record<number, UnreadNotificationCount>>
  /** Nothing before the first page, empty after the last one. */
  readonly nextPageToken?: string
  /** The devices on which the user gets pushes. */
  readonly tokens: readonly NotificationToken[]
}

const empty: NotificationsState = { notifications: {}, groupsUnreadCount: {}, tokens: [] }

/** Records are replaced as a whole, so their lists can stay as they came. */
const record = (notification: Notification) => notification as Draft<Notification>

export const notificationsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(GetNotificationSuccessful, (state, { payload: notification }) => {
      const { id, groupId } = notification
      state.notifications[id] = record(notification)
      if (groupId === undefined || notification.read) return
      const before = state.groupsUnreadCount[groupId] ?? { total: 0, messages: 0, posts: 0, groupId }
      state.groupsUnreadCount[groupId] = countAs(before, notification, 1)
    })
    .addCase(UpdateNotification.fulfilled, (state, { payload: notification }) => {
      state.notifications[notification.id] = record(notification)
    })
    .addCase(UpdateNotification.rejected, (state, { error, meta }) => {
      // It went with what it told of.
      if (toFailure(error).code === 'notFound') delete state.notifications[meta.arg.id]
    })
    .addCase(ReadNotifications.fulfilled, (state, { payload, meta: { arg } }) => {
      for (const notification of Object.values(state.notifications))
        if (isMeant(notification, arg)) notification.read = true
      state.groupsUnreadCount[arg.groupId] = payload.unread
    })
    .addCase(HeardOfReading, (state, { payload }) => {
      state.groupsUnreadCount[payload.groupId] = payload
    })
    .addCase(GetUnreadNotificationCount.fulfilled, (state, { payload }) => {
      state.groupsUnreadCount = Object.fromEntries(payload.map((counter) => [counter.groupId, counter]))
    })
    .addCase(ListenForNotificationTokens.fulfilled, (state, { payload }) => {
      state.tokens = [...payload]
    })
    .addCase(CreateNotificationToken.fulfilled, (state, { payload }) => {
      state.tokens = [
        ...state.tokens
          .filter(({ id }) => id !== payload.id)
          .map((token) => ({ ...token, isCurrent: false })),
        payload,
      ]
    })
    .addMatcher(
      isAnyOf(ListNotifications.fulfilled, ListNotificationsMore.fulfilled),
      (state, { payload, meta }) => {
        if (meta.arg.refresh) state.notifications = {}
        // Meanwhile the list may have begun anew.
        else if (payload.pageToken !== state.nextPageToken) return
        for (const notification of payload.notifications)
          state.notifications[notification.id] = record(notification)
        state.nextPageToken = payload.nextPageToken
      },
    ),
)

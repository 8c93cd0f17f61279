import { isAnyOf } from '@reduxjs/toolkit'
import { openPushes } from '../../platform/pushes'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import { SignOut } from '../auth/authOperations'
import { hasSignedIn, selectAccountId } from '../auth/authSelectors'
import { onTeamSelected } from '../groups/onTeamSelected'
import { GetUnreadNotificationCount, ReadNotifications, UpdateNotification } from './notificationsOperations'
import { selectAllUnread } from './notificationsSelectors'
import {
  CreateNotificationToken,
  ListenForNotificationTokens,
  SyncNotificationPermission,
} from './notificationTokensOperations'

const isMember = (state: AppState) =>
  selectAccountId(state) !== undefined && state.groups.selectedGroup !== undefined

export const notificationsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(GetUnreadNotificationCount()))

  // The number on the app's icon follows every answer that brings new counts.
  listen({
    matcher: isAnyOf(
      GetUnreadNotificationCount.fulfilled,
      ReadNotifications.fulfilled,
      UpdateNotification.fulfilled,
    ),
    async effect(_, { getState, extra }) {
      const pushes = await openPushes(extra.services)
      await pushes.setBadge(selectAllUnread(getState()))
    },
  })

  listen({
    predicate: hasSignedIn,
    effect: (_, { dispatch }) => void dispatch(SyncNotificationPermission()),
  })

  // Members get pushes on this device until they sign out.
  listen({
    predicate: (_, now, before) => isMember(now) && !isMember(before),
    async effect(_, { dispatch, extra, condition }) {
      void dispatch(ListenForNotificationTokens())
      const pushes = await openPushes(extra.services)
      const stop = pushes.listenForTokens((token) => void dispatch(CreateNotificationToken({ token })))
      await condition(SignOut.fulfilled.match)
      stop()
    },
  })
}

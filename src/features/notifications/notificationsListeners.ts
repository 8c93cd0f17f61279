import { isAnyOf } from '@reduxjs/toolkit'
import { openPushes } from '../../platform/openPushes'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { SignOut } from '../auth/authOperations'
import { hasSignedIn, selectAccountId } from '../auth/authSelectors'
import {
  CreateNotificationToken,
  ListenForNotificationTokens,
  SyncNotificationPermission,
} from '../auth/notificationTokensOperations'
import { CountUnread } from '../chats/chatsOperations'
import { onTeamSelected } from '../groups/onTeamSelected'
import type { Notification } from './notification'
import {
  GetNotificationSuccessful,
  GetUnreadNotificationCount,
  ReadNotifications,
  UpdateNotification,
} from './notificationsOperations'
import { selectAllUnread } from './notificationsSelectors'

const isMember = (state: AppState) =>
  selectAccountId(state) !== undefined && state.groups.selectedGroup !== undefined

function countInChat({ data, read }: Notification, dispatch: AppDispatch) {
  if (data.runtimeType === 'message') dispatch(CountUnread({ chatId: data.chatId, change: read ? -1 : 1 }))
}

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

  // So does the number on a chat.
  listen({
    actionCreator: GetNotificationSuccessful,
    effect: ({ payload }, { dispatch }) => countInChat(payload, dispatch),
  })
  listen({
    actionCreator: UpdateNotification.fulfilled,
    effect: ({ payload }, { dispatch }) => countInChat(payload, dispatch),
  })
  listen({
    actionCreator: ReadNotifications.fulfilled,
    effect({ meta }, { dispatch }) {
      const { chatId } = meta.arg
      if (chatId !== undefined) dispatch(CountUnread({ chatId }))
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

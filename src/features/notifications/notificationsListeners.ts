import { openPushes } from '../../platform/openPushes'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import { SignOut } from '../auth/authOperations'
import { hasSignedIn, selectAccountId } from '../auth/authSelectors'
import {
  CreateNotificationToken,
  ListenForNotificationTokens,
  SyncNotificationPermission,
} from '../auth/notificationTokensOperations'
import { addUnread, GetChats, SetUnread } from '../chats/chatsOperations'
import { onTeamSelected } from '../groups/onTeamSelected'
import { isMeant } from './notification'
import {
  GetNotificationSuccessful,
  GetUnreadNotificationCount,
  ReadNotifications,
} from './notificationsOperations'
import { selectAllUnread } from './notificationsSelectors'

const isMember = (state: AppState) =>
  selectAccountId(state) !== undefined && state.groups.selectedGroup !== undefined

export const notificationsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(GetUnreadNotificationCount()))

  // The number on the app's icon is that of all teams, until the user signs out.
  listen({
    predicate: (_, now, before) => selectAllUnread(now) !== selectAllUnread(before),
    async effect(_, { getState, extra }) {
      const pushes = await openPushes(extra.services)
      await pushes.setBadge(selectAllUnread(getState()))
    },
  })

  // A chat has its own number.
  listen({
    actionCreator: GetNotificationSuccessful,
    effect({ payload: { data, read } }, { dispatch }) {
      if (data.runtimeType === 'message' && !read) dispatch(addUnread(data))
    },
  })
  listen({
    actionCreator: ReadNotifications.fulfilled,
    effect({ payload: { news }, meta: { arg } }, { getState, dispatch }) {
      const { groupId, chatId } = arg
      if (news.length > 0) void dispatch(GetUnreadNotificationCount())
      if (chatId === undefined) return
      dispatch(SetUnread({ [chatId]: news.filter((one) => isMeant(one, { groupId, chatId })).length }))
      // On a bad line this may be told long after the chat was closed: what has come since only the gateway can count.
      const { home, chats } = getState()
      if (home.tab !== 'chats' || chats.currentChat?.chatId !== chatId) void dispatch(GetChats())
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

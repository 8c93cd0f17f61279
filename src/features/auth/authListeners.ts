import { isRejected } from '@reduxjs/toolkit'
import { OnConnectivityEvent } from '../../store/connectivity'
import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { isPartial } from '../users/user'
import {
  DeleteAccount,
  finishEmailChange,
  InitializeApp,
  isAccountChanging,
  SignOut,
  unfinishedDeletions,
} from './authOperations'
import { hasSignedIn, selectCurrentUser } from './authSelectors'
import { DeleteNotificationToken, getsPushes } from './notificationTokensOperations'

export const authListeners: Listeners<Guest> = (listen) => {
  // From its first start on, the app follows the identity service, which also hears of other windows.
  listen({
    actionCreator: InitializeApp.pending,
    async effect(_, { unsubscribe, getState, dispatch, extra }) {
      unsubscribe()
      await extra.firstPaint
      extra.services.identity.listen(async (identity) => {
        if (isAccountChanging(getState())) return
        const user = selectCurrentUser(getState())
        const isSame = user?.firebaseId === identity?.uid
        // The same person has only a new token.
        if (isSame && user && !isPartial(user)) return
        if (!isSame && user) await dispatch(SignOut())
        await dispatch(InitializeApp())
      })
    },
  })

  // The account from the last start may be gone since: then the identity service signs its user out.
  listen({
    actionCreator: InitializeApp.fulfilled,
    async effect({ payload: { user } }, { unsubscribe, extra }) {
      unsubscribe()
      if (user && !isPartial(user)) await extra.services.identity.getToken(true).catch(() => {})
    },
  })

  // Where nobody is signed in any more, also since a new password elsewhere, no pushes for them may come in.
  listen({
    actionCreator: InitializeApp.fulfilled,
    effect({ payload: { user } }, { dispatch, extra }) {
      if (!user && getsPushes(extra.services.localStore)) void dispatch(DeleteNotificationToken())
    },
  })

  // An account whose deletion stopped halfway looks like a new one: the rest of it is deleted, too.
  listen({
    actionCreator: InitializeApp.fulfilled,
    effect({ payload: { user } }, { dispatch, extra }) {
      const isLeftOver =
        user && isPartial(user) && unfinishedDeletions(extra.services.localStore).get(user.firebaseId)
      if (isLeftOver) void dispatch(DeleteAccount())
    },
  })

  // A sign-in can end elsewhere, with a new password or with the account: then the identity service ends it here too.
  listen({
    predicate: (action) => isRejected(action) && action.error.code === 'unauthenticated',
    effect: (_, { extra }) => void extra.services.identity.getToken(true).catch(() => {}),
  })

  // Only a refused sign-in ends it; everything else may be better in a moment.
  listen({
    actionCreator: InitializeApp.rejected,
    effect({ error }, { dispatch }) {
      if (error.code === 'unauthenticated') void dispatch(SignOut())
    },
  })

  listen({
    actionCreator: OnConnectivityEvent,
    effect({ payload: isConnected }, { getState, dispatch }) {
      const { InitializeApp: failure } = getState().failedActions
      if (isConnected && failure) void dispatch(InitializeApp())
    },
  })

  listen({
    actionCreator: DeleteAccount.fulfilled,
    effect: (_, { dispatch }) => void dispatch(SignOut()),
  })

  listen({
    predicate: hasSignedIn,
    effect: (_, { dispatch }) => dispatch(finishEmailChange()),
  })
}

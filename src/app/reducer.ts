import { combineReducers, type Reducer } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'
import { authReducer } from '../features/auth/authSlice'
import { groupsReducer } from '../features/groups/groupsSlice'
import { navigationReducer } from '../features/home/home'
import { squadsReducer } from '../features/squads/squadsSlice'
import { isConnectedReducer } from '../store/connectivity'
import { failedReducer, pendingReducer } from '../store/pending'
import type { AppState } from './state'

const reduceSlices: Reducer<AppState> = combineReducers({
  auth: authReducer,
  groups: groupsReducer,
  navigation: navigationReducer,
  squads: squadsReducer,
  pendingActions: pendingReducer,
  failedActions: failedReducer,
  isConnected: isConnectedReducer,
})

export const reducer: Reducer<AppState> = (state, action) => {
  const next = reduceSlices(state, action)
  return SignOut.fulfilled.match(action) ? signedOut(next) : next
}

/** Nothing of one user may show to the next; only this outlives a sign-out. */
function signedOut({ auth, groups, isConnected }: AppState): AppState {
  const empty = reduceSlices(undefined, { type: 'SignedOut' })
  return {
    ...empty,
    auth: { ...empty.auth, recentlyDeleted: auth.recentlyDeleted },
    groups: { ...empty.groups, inviteData: groups.inviteData },
    isConnected,
  }
}

import { combineReducers, type Reducer, type ReducersMapObject } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'
import { authReducer } from '../features/auth/authSlice'
import { filesReducer } from '../features/files/filesSlice'
import { groupsReducer } from '../features/groups/groupsSlice'
import { navigationReducer } from '../features/home/home'
import { linksReducer } from '../features/links/linksSlice'
import { membershipsReducer } from '../features/memberships/membershipsSlice'
import { isConnectedReducer } from '../store/connectivity'
import { failedReducer, pendingReducer } from '../store/pending'
import type { AppState } from './state'
import { needsUpdateReducer } from './versions'

const startReducers = {
  auth: authReducer,
  files: filesReducer,
  groups: groupsReducer,
  links: linksReducer,
  memberships: membershipsReducer,
  navigation: navigationReducer,
  pendingActions: pendingReducer,
  failedActions: failedReducer,
  needsUpdate: needsUpdateReducer,
  isConnected: isConnectedReducer,
}

/** The slices that the app starts with, and those that came later. */
export function createReducer(laterReducers: Partial<ReducersMapObject<AppState>> = {}): Reducer<AppState> {
  const reduceSlices = combineReducers({ ...startReducers, ...laterReducers }) as unknown as Reducer<AppState>

  /** Nothing of one user may show to the next; only this outlives a sign-out. */
  function signedOut({ auth, groups, isConnected, needsUpdate }: AppState): AppState {
    const empty = reduceSlices(undefined, { type: 'SignedOut' })
    return {
      ...empty,
      auth: { ...empty.auth, recentlyDeleted: auth.recentlyDeleted },
      groups: { ...empty.groups, inviteData: groups.inviteData },
      isConnected,
      needsUpdate,
    }
  }

  return (state, action) => {
    const next = reduceSlices(state, action)
    return SignOut.fulfilled.match(action) ? signedOut(next) : next
  }
}

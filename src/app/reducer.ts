import { combineReducers, type Reducer } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'
import { authReducer } from '../features/auth/authSlice'
import { filesReducer } from '../features/files/filesSlice'
import { groupsReducer } from '../features/groups/groupsSlice'
import { navigationReducer } from '../features/home/home'
import { linksReducer } from '../features/links/linksSlice'
import { membershipsReducer } from '../features/memberships/membershipsSlice'
import { squadsReducer } from '../features/squads/squadsSlice'
import { tasksReducer } from '../features/tasks/tasksSlice'
import { isConnectedReducer } from '../store/connectivity'
import { failedReducer, pendingReducer } from '../store/pending'
import type { AppState } from './state'
import { needsUpdateReducer } from './versions'

const reduceSlices: Reducer<AppState> = combineReducers({
  auth: authReducer,
  files: filesReducer,
  groups: groupsReducer,
  links: linksReducer,
  memberships: membershipsReducer,
  navigation: navigationReducer,
  squads: squadsReducer,
  tasks: tasksReducer,
  pendingActions: pendingReducer,
  failedActions: failedReducer,
  needsUpdate: needsUpdateReducer,
  isConnected: isConnectedReducer,
})

export const reducer: Reducer<AppState> = (state, action) => {
  const next = reduceSlices(state, action)
  return SignOut.fulfilled.match(action) ? signedOut(next) : next
}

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

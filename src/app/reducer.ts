import { combineReducers, type Reducer } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'
import { isConnectedReducer } from '../store/connectivity'
import type { Feature } from '../store/feature'
import { failedReducer, pendingReducer } from '../store/pending'
import type { AppState } from '../store/state'
import { needsUpdateReducer } from './versions'

/** The app's own slices, and those of the features that are there. */
export function createReducer(features: readonly Feature[]): Reducer<AppState> {
  const reduceSlices = combineReducers({
    pendingActions: pendingReducer,
    failedActions: failedReducer,
    needsUpdate: needsUpdateReducer,
    isConnected: isConnectedReducer,
    ...Object.assign({}, ...features.map(({ state }) => state)),
  }) as unknown as Reducer<AppState>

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

import { combineReducers, createAction, type Reducer } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'
import { hasLeft } from '../features/auth/authSelectors'
import { isConnectedReducer } from '../store/connectivity'
import type { Feature } from '../store/feature'
import { withNewerOnTop } from '../store/lateAnswers'
import { failedReducer, pendingReducer } from '../store/pending'
import type { AppState, GuestState } from '../store/state'
import { needsUpdateReducer } from './versions'

/** Parts of some slices, as they are kept for the next start. */
export type Remembered = { readonly [Name in keyof AppState]?: Partial<AppState[Name]> }

/** Puts back what a member saw last. Listeners take it for a sign-in, and load everything anew. */
export const ShowLastScreen = createAction<Remembered>('ShowLastScreen')

const withRemembered = (state: GuestState, remembered: Remembered): GuestState => ({
  ...state,
  ...Object.fromEntries(
    Object.entries(remembered).map(([name, part]) => [
      name,
      Object.assign({}, state[name as keyof GuestState], part),
    ]),
  ),
})

type Slices = { readonly [Name in keyof GuestState]: Reducer<GuestState[Name]> }

/** The app's own slices, and those of the features that are there. */
export function createReducer(features: readonly Feature[], checked?: boolean): Reducer<GuestState> {
  const slices: Readonly<Record<string, Reducer>> = Object.assign({}, ...features.map(({ state }) => state))
  const reduceSlices: Reducer<GuestState> = combineReducers({
    ...(Object.fromEntries(
      Object.entries(slices).map(([name, slice]) => [name, withNewerOnTop(slice, checked)]),
    ) as Slices),
    pendingActions: pendingReducer,
    failedActions: failedReducer,
    needsUpdate: needsUpdateReducer,
    isConnected: isConnectedReducer,
  })

  /** Nothing of one user may show to the next; only this outlives a sign-out. */
  function signedOut({ auth, groups, isConnected, needsUpdate }: GuestState): GuestState {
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
    if (state && ShowLastScreen.match(action)) return withRemembered(state, action.payload)
    const next = reduceSlices(state, action)
    if (SignOut.fulfilled.match(action)) return signedOut(next)
    // The member whom the device remembered may turn out not to be signed in any more.
    return state && hasLeft(next, state) ? reduceSlices(signedOut(next), action) : next
  }
}

import { createAction, createReducer } from '@reduxjs/toolkit'
import type { Hint } from '../../platform/flags'

/** The tabs of the home page. */
export type HomeTab = 'feed' | 'calendar' | 'analytics' | 'roster' | 'chats'

/** What is in front on the home page. Features change it by `SetTab`, and the page follows. */
export interface NavigationState {
  readonly homeTab: HomeTab
  readonly homeDrawerOpen: boolean
  /** Hints that the user has seen since the start; the device remembers them too. */
  readonly seenHints: readonly Hint[]
}

export const SetTab = createAction<HomeTab>('SetTab')
export const SetHomeDrawer = createAction<boolean>('SetHomeDrawer')
/** The user has seen a hint, and doesn't need it again. */
export const SeeHint = createAction<Hint>('SeeHint')

const start: NavigationState = { homeTab: 'feed', homeDrawerOpen: false, seenHints: [] }

export const navigationReducer = createReducer(start, (builder) =>
  builder
    .addCase(SetTab, (state, { payload }) => {
      state.homeTab = payload
    })
    .addCase(SetHomeDrawer, (state, { payload }) => {
      state.homeDrawerOpen = payload
    })
    .addCase(SeeHint, (state, { payload }) => {
      state.seenHints.push(payload)
    }),
)

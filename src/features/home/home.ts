import { createAction, createReducer } from '@reduxjs/toolkit'
import type { Hint } from '../../platform/flags'

// The home page's state has a file of its own: other features need it to bring a tab to the front.

/** The tabs of the home page. */
export type HomeTab = 'feed' | 'calendar' | 'analytics' | 'roster' | 'chats'

/** The tab in front, and the menu. Features change them by actions, and the page follows. */
export interface HomeState {
  readonly tab: HomeTab
  readonly isDrawerOpen: boolean
  /** Hints that the user has seen since the start; the device remembers them too. */
  readonly seenHints: readonly Hint[]
}

export const SetTab = createAction<HomeTab>('SetTab')
export const SetHomeDrawer = createAction<boolean>('SetHomeDrawer')
/** The user has seen a hint, and doesn't need it again. */
export const SeeHint = createAction<Hint>('SeeHint')

const start: HomeState = { tab: 'feed', isDrawerOpen: false, seenHints: [] }

export const homeReducer = createReducer(start, (builder) =>
  builder
    .addCase(SetTab, (state, { payload }) => {
      state.tab = payload
    })
    .addCase(SetHomeDrawer, (state, { payload }) => {
      state.isDrawerOpen = payload
    })
    .addCase(SeeHint, (state, { payload }) => {
      state.seenHints.push(payload)
    }),
)

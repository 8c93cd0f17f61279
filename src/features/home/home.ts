import { createAction, createReducer } from '@reduxjs/toolkit'

/** The tabs of the home page. */
export type HomeTab = 'feed' | 'calendar' | 'analytics' | 'roster' | 'chats'

/** What is in front on the home page. Features change it by `SetTab`, and the page follows. */
export interface NavigationState {
  readonly homeTab: HomeTab
  readonly homeDrawerOpen: boolean
  readonly selectedChat?: number
}

export const SetTab = createAction<HomeTab>('SetTab')
export const SetHomeDrawer = createAction<boolean>('SetHomeDrawer')
export const SetSelectedChat = createAction<number>('SetSelectedChat')

const start: NavigationState = { homeTab: 'feed', homeDrawerOpen: false }

export const navigationReducer = createReducer(start, (builder) =>
  builder
    .addCase(SetTab, (state, { payload }) => {
      state.homeTab = payload
    })
    .addCase(SetHomeDrawer, (state, { payload }) => {
      state.homeDrawerOpen = payload
    })
    .addCase(SetSelectedChat, (state, { payload }) => {
      state.selectedChat = payload
    }),
)

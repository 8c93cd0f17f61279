import { createAction, createReducer } from '@reduxjs/toolkit'

export interface GroupsState {
  /** The team that everything else on the screens belongs to. */
  readonly selectedGroup?: number
  /** An invitation that was opened from a link; it outlives a sign-out. */
  readonly inviteData?: object
}

export const SelectGroup = createAction<{ groupId?: number }>('SelectGroup')

export const groupsReducer = createReducer({} as GroupsState, (builder) =>
  builder.addCase(SelectGroup, (state, { payload }) => {
    state.selectedGroup = payload.groupId
  }),
)

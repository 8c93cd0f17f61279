import { createAction, createReducer } from '@reduxjs/toolkit'
import type { GroupInvite } from '../links/link'
import type { Group, GroupInfo } from './group'

export interface GroupsState {
  /** Every team loaded, also ones that the user has only found by their code. */
  readonly groups: Readonly<Record<number, Group>>
  /** The teams that the user belongs to, in the order of joining. */
  readonly activeUserGroups: readonly number[]
  /** The members of each of those teams, as far as they are loaded. */
  readonly groupUsers: Readonly<Record<number, readonly number[]>>
  /** The team that everything else on the screens belongs to. */
  readonly selectedGroup?: number
  /** What was entered so far for a new team. */
  readonly info: GroupInfo
  /** The team found by its code, while the user decides whether to join. */
  readonly groupJoiningInfo?: GroupJoiningInfo
  /** An invitation that was opened from a link; it outlives a sign-out. */
  readonly inviteData?: PendingInvite
}

export interface GroupJoiningInfo {
  readonly id: number
  /** Pictures of some members. */
  readonly images: readonly string[]
  readonly membersCount: number
}

export interface PendingInvite extends GroupInvite {
  /** The team that the invitation's code found; it counts for no other. */
  readonly groupId?: number
}

export const SelectGroup = createAction<{ groupId?: number }>('SelectGroup')

const empty: GroupsState = { groups: {}, activeUserGroups: [], groupUsers: {}, info: {} }

export const groupsReducer = createReducer(empty, (builder) =>
  builder.addCase(SelectGroup, (state, { payload }) => {
    state.selectedGroup = payload.groupId
  }),
)

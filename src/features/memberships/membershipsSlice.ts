import { createReducer, isAnyOf, original } from '@reduxjs/toolkit'
import type { Membership } from './membership'
import {
  CreateGroupMembership,
  EndMembership,
  ListUserMemberships,
  ListUsersSquadMemberships,
  RemoveUserFromGroup,
  UpdateUserRole,
  UpdateUserSquad,
} from './membershipsOperations'

export interface MembershipsState {
  /** The signed-in user's own, of teams and squads, oldest first. */
  readonly memberships: readonly Membership[]
  /** Whether those have been listed. */
  readonly isListed: boolean
  /** The squads that people belong to, by user. */
  readonly usersSquadMemberships: Readonly<Record<number, readonly number[]>>
}

const empty: MembershipsState = { memberships: [], isListed: false, usersSquadMemberships: {} }

/** Takes some out and puts one in: in its place when it was there already, else at the end. */
function replace(
  memberships: Membership[],
  ended: readonly Membership[],
  started?: Membership,
): Membership[] {
  const left = memberships.filter(({ id }) => ended.every((one) => one.id !== id))
  if (!started) return left
  const index = left.findIndex(({ id }) => id === started.id)
  return index < 0 ? [...left, started] : left.with(index, started)
}

export const membershipsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListUserMemberships.fulfilled, (state, { payload }) => {
      state.memberships = payload
      state.isListed = true
    })
    .addCase(ListUsersSquadMemberships.fulfilled, (state, { payload, meta }) => {
      const squads = new Map(meta.arg.userIds.map((userId): [number, number[]] => [userId, []]))
      for (const { uid, parentId } of payload) squads.get(uid)?.push(parentId)
      state.usersSquadMemberships = {
        ...original(state.usersSquadMemberships),
        ...Object.fromEntries(squads),
      }
    })
    .addCase(CreateGroupMembership.fulfilled, (state, { payload }) => {
      state.memberships = replace(state.memberships, [], payload)
    })
    .addCase(UpdateUserRole.fulfilled, (state, { payload: { membership, isCurrentUser } }) => {
      if (isCurrentUser) state.memberships = replace(state.memberships, [], membership)
    })
    .addCase(UpdateUserSquad.fulfilled, (state, { payload, meta }) => {
      const { membership, endedMemberships, isCurrentUser } = payload
      const { userId, targetSquadId } = meta.arg
      if (isCurrentUser) state.memberships = replace(state.memberships, endedMemberships, membership)
      const squads = state.usersSquadMemberships[userId]
      if (!squads) return
      const left = [targetSquadId, ...endedMemberships.map(({ parentId }) => parentId)]
      state.usersSquadMemberships[userId] = squads.filter((id) => !left.includes(id))
      if (targetSquadId !== undefined) state.usersSquadMemberships[userId].push(targetSquadId)
    })
    .addMatcher(
      isAnyOf(EndMembership.fulfilled, RemoveUserFromGroup.fulfilled),
      (state, { payload: { membership } }) => {
        state.memberships = replace(state.memberships, [membership])
      },
    ),
)

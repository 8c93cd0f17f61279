import { createReducer, type Draft, isAnyOf, original } from '@reduxjs/toolkit'
import { InitializeApp } from '../auth/authOperations'
import { UpdateUserRole, UpdateUserSquad } from '../memberships/membershipsOperations'
import { noUser, type User } from './user'
import {
  GetUser,
  ListGroupUsers,
  ListUsers,
  UpdateChatMuteStatus,
  UpdateUserPrimaryGroup,
  UpdateUserProfile,
  UpdateUserSettings,
} from './usersOperations'

/** Everybody loaded so far, whoever is signed in among them. */
export type UsersState = Readonly<Record<number, User>>

/** Lists of people come without what only their profiles tell. */
function withDetails(user: User, known: User = user): User {
  const accountability = user.accountability ?? known.accountability
  const createdAt = user.createdAt || known.createdAt
  const isComplete = accountability === user.accountability && createdAt === user.createdAt
  return isComplete ? user : { ...user, accountability, createdAt }
}

function keep(state: Draft<UsersState>, user: User) {
  // Records are replaced as a whole, so their lists can stay as they came.
  state[user.id] = withDetails(user, state[user.id]) as Draft<User>
}

export const usersReducer = createReducer<UsersState>({}, (builder) =>
  builder
    .addCase(InitializeApp.fulfilled, (state, { payload: { user } }) => {
      // The user who was about to create an account has one now.
      delete state[noUser]
      if (user) keep(state, user)
    })
    .addCase(GetUser.fulfilled, (state, { payload: user }) => keep(state, user))
    .addCase(UpdateUserRole.fulfilled, (state, { payload: { membership } }) => {
      const own = state[membership.uid]?.groups.find(({ groupId }) => groupId === membership.parentId)
      if (own) own.role = membership.role
    })
    .addCase(UpdateUserSquad.fulfilled, (state, { payload, meta }) => {
      const { endedMemberships, membership, squad } = payload
      const user = state[meta.arg.userId]
      if (!user) return
      const left = [squad?.id, ...endedMemberships.map(({ parentId }) => parentId)]
      user.squads = user.squads.filter(({ squadId }) => !left.includes(squadId))
      if (!membership || !squad) return
      const { id: squadId, groupId, name: squadName } = squad
      user.squads.push({ membershipId: membership.id, squadId, groupId, role: membership.role, squadName })
    })
    .addMatcher(isAnyOf(ListUsers.fulfilled, ListGroupUsers.fulfilled), (state, { payload: users }) => {
      // Mostly whoever is asked for is known: then nothing that is made of everybody needs to be made anew.
      if (users.length === 0) return state
      // A draft would be slow with the thousands of a large team.
      const known: UsersState = original(state) ?? {}
      return {
        ...known,
        ...Object.fromEntries(users.map((user) => [user.id, withDetails(user, known[user.id])])),
      }
    })
    .addMatcher(
      isAnyOf(
        UpdateUserProfile.fulfilled,
        UpdateUserSettings.fulfilled,
        UpdateUserPrimaryGroup.fulfilled,
        UpdateChatMuteStatus.fulfilled,
      ),
      (state, { payload: user }) => {
        const { groups, squads } = state[user.id] ?? user
        keep(state, { ...user, groups, squads })
      },
    ),
)

import { createReducer, type Draft, isAnyOf } from '@reduxjs/toolkit'
import { InitializeApp } from '../auth/authOperations'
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

function keep(state: Draft<UsersState>, users: readonly User[]) {
  for (const user of users) {
    // Lists of people come without it.
    const { accountability = state[user.id]?.accountability } = user
    // Records are replaced as a whole, so their lists can stay as they came.
    state[user.id] = { ...user, accountability } as Draft<User>
  }
}

export const usersReducer = createReducer<UsersState>({}, (builder) =>
  builder
    .addCase(InitializeApp.fulfilled, (state, { payload: { user } }) => {
      // Whoever was about to create an account has one now.
      delete state[noUser]
      if (user) keep(state, [user])
    })
    .addCase(GetUser.fulfilled, (state, { payload: user }) => keep(state, [user]))
    .addMatcher(isAnyOf(ListUsers.fulfilled, ListGroupUsers.fulfilled), (state, { payload: users }) =>
      keep(state, users),
    )
    .addMatcher(
      isAnyOf(
        UpdateUserProfile.fulfilled,
        UpdateUserSettings.fulfilled,
        UpdateUserPrimaryGroup.fulfilled,
        UpdateChatMuteStatus.fulfilled,
      ),
      (state, { payload: user }) => {
        const { groups, squads } = state[user.id] ?? user
        keep(state, [{ ...user, groups, squads }])
      },
    ),
)

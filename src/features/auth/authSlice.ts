import { createReducer, type Draft, isAnyOf } from '@reduxjs/toolkit'
import type { ProfileDetailsSection } from '../users/profileDetails'
import { isPartial, type User } from '../users/user'
import {
  GetUser,
  ListGroupUsers,
  ListUsers,
  UpdateChatMuteStatus,
  UpdateUserPrimaryGroup,
  UpdateUserProfile,
  UpdateUserSettings,
} from '../users/usersOperations'
import {
  CreateAccount,
  DeleteAccount,
  InitializeApp,
  type RegisterInfo,
  SetProfileDetailsSection,
  SetRecentlyDeletedPage,
  UpdateAthletesSearchQuery,
  UpdateCoachesSearchQuery,
  UpdateRegistrationInfo,
  UpdateSupportersSearchQuery,
  UpdateUserSearchQuery,
} from './authOperations'

export interface AuthState {
  /** Who is signed in. `users` has them too, as others see them, which may be older or newer. */
  readonly user?: User
  /** Everybody loaded so far. */
  readonly users: Readonly<Record<number, User>>
  /** What was entered so far while signing up. */
  readonly info: RegisterInfo
  /** The account has just been deleted; this outlives the sign-out. */
  readonly recentlyDeleted: boolean
  readonly profileDetailsSection?: ProfileDetailsSection
  readonly userSearchQuery?: string
  readonly athletesSearchQuery?: string
  readonly coachesSearchQuery?: string
  readonly supportersSearchQuery?: string
}

const noInfo: RegisterInfo = { firstName: '', lastName: '' }
const empty: AuthState = { users: {}, info: noInfo, recentlyDeleted: false }

/** Records are replaced as a whole, so their lists can stay as they came. */
const record = (user: User) => user as Draft<User>

function keep(state: Draft<AuthState>, users: readonly User[]) {
  for (const user of users) {
    // Lists of people come without it.
    const { accountability = state.users[user.id]?.accountability } = user
    state.users[user.id] = record({ ...user, accountability })
  }
}

export const authReducer = createReducer(empty, (builder) =>
  builder
    .addCase(InitializeApp.fulfilled, (state, { payload: { user } }) => {
      state.user = user && record(user)
      if (user && !isPartial(user)) keep(state, [user])
    })
    .addCase(UpdateRegistrationInfo, (state, { payload: { clearAll, ...info } }) => {
      state.info = { ...(clearAll ? noInfo : state.info), ...info }
    })
    .addCase(CreateAccount.fulfilled, (state) => {
      state.info = noInfo
    })
    .addCase(DeleteAccount.fulfilled, (state) => {
      state.recentlyDeleted = true
    })
    .addCase(SetRecentlyDeletedPage, (state, { payload }) => {
      state.recentlyDeleted = payload
    })
    .addCase(SetProfileDetailsSection, (state, { payload }) => {
      state.profileDetailsSection = payload
    })
    .addCase(UpdateUserSearchQuery, (state, { payload }) => {
      state.userSearchQuery = payload
    })
    .addCase(UpdateAthletesSearchQuery, (state, { payload }) => {
      state.athletesSearchQuery = payload
    })
    .addCase(UpdateCoachesSearchQuery, (state, { payload }) => {
      state.coachesSearchQuery = payload
    })
    .addCase(UpdateSupportersSearchQuery, (state, { payload }) => {
      state.supportersSearchQuery = payload
    })
    .addCase(GetUser.fulfilled, (state, { payload }) => keep(state, [payload]))
    .addCase(UpdateUserProfile.fulfilled, (state, { payload: user }) => {
      const { groups, squads } = state.users[user.id] ?? user
      keep(state, [{ ...user, groups, squads }])
      if (state.user?.id === user.id) state.user = record(user)
    })
    .addCase(UpdateUserPrimaryGroup.fulfilled, (state, { payload: user }) => {
      keep(state, [user])
      state.user = record(user)
    })
    .addCase(UpdateUserSettings.fulfilled, (state, { payload: user }) => {
      state.user = record(user)
    })
    .addCase(UpdateChatMuteStatus.fulfilled, (state, { payload }) => {
      const { id, settings } = record(payload)
      for (const user of [state.user, state.users[id]]) if (user) user.settings = settings
    })
    .addMatcher(isAnyOf(ListUsers.fulfilled, ListGroupUsers.fulfilled), (state, { payload }) =>
      keep(state, payload),
    ),
)

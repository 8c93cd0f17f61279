import { createReducer } from '@reduxjs/toolkit'
import {
  DeleteAccount,
  InitializeApp,
  type RegisterInfo,
  SetRecentlyDeletedPage,
  UpdateRegistrationInfo,
} from './authOperations'

export interface AuthState {
  /** Who is signed in. Their record stands among the others, also while they have no account yet. */
  readonly userId?: number
  /** What was filled in so far while signing up, kept until its end: founding a team may fail after the account is there. */
  readonly info: RegisterInfo
  /** The account has just been deleted; this outlives the sign-out. */
  readonly recentlyDeleted: boolean
}

const noInfo: RegisterInfo = { firstName: '', lastName: '' }
const empty: AuthState = { info: noInfo, recentlyDeleted: false }

export const authReducer = createReducer(empty, (builder) =>
  builder
    .addCase(InitializeApp.fulfilled, (state, { payload: { user } }) => {
      state.userId = user?.id
    })
    .addCase(UpdateRegistrationInfo, (state, { payload: { clearAll, ...info } }) => {
      state.info = { ...(clearAll ? noInfo : state.info), ...info }
    })
    .addCase(DeleteAccount.fulfilled, (state) => {
      state.recentlyDeleted = true
    })
    .addCase(SetRecentlyDeletedPage, (state, { payload }) => {
      state.recentlyDeleted = payload
    }),
)

import { createReducer } from '@reduxjs/toolkit'
import type { User } from '../users/user'

export interface AuthState {
  /** Who is signed in, as the gateway knows them. */
  readonly user?: User
  /** Everybody loaded so far. */
  readonly users: Readonly<Record<number, User>>
  /** The account has just been deleted; this outlives the sign-out. */
  readonly recentlyDeleted: boolean
}

const empty: AuthState = { users: {}, recentlyDeleted: false }

export const authReducer = createReducer(empty, () => {})

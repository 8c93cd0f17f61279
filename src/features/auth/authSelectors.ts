import type { AppState } from '../../store/state'
import { noUser, type User } from '../users/user'

/** Who is signed in; before they have created their account, a partial user. */
export const selectCurrentUser = ({ auth, users }: AppState): User | undefined => users[auth.userId ?? 0]

/** The id of who is signed in, once they have an account. */
export const selectAccountId = ({ auth: { userId } }: AppState): number | undefined =>
  userId === noUser ? undefined : userId

/** Whether somebody with an account was there before who isn't now. */
export const hasLeft = (now: AppState, before: AppState): boolean =>
  selectAccountId(before) !== undefined && selectAccountId(now) !== selectAccountId(before)

/** For listeners: whether somebody with an account is there now who wasn't before. */
export const hasSignedIn = (_: unknown, now: AppState, before: AppState): boolean =>
  selectAccountId(now) !== undefined && selectAccountId(now) !== selectAccountId(before)

import type { AppState } from '../../store/state'
import { isPartial, type User } from '../users/user'

/** Who is signed in; before they have created their account, a partial user. */
export const selectCurrentUser = ({ auth }: AppState): User | undefined => auth.user

const accountOf = ({ auth }: AppState) => (auth.user && !isPartial(auth.user) ? auth.user.id : undefined)

/** For listeners: whether somebody with an account is there now who wasn't before. */
export const hasSignedIn = (_: unknown, now: AppState, before: AppState): boolean =>
  accountOf(now) !== undefined && accountOf(now) !== accountOf(before)

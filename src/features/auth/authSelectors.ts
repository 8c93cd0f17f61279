import type { GuestState } from '../../store/state'
import type { AppStore, Guest } from '../../store/types'
import { noUser, type User } from '../users/user'

/** Who is signed in; before they have created their account, a partial user. */
export const selectCurrentUser = ({ auth, users }: GuestState): User | undefined => users[auth.userId ?? 0]

/** The id of who is signed in, once they have an account. */
export const selectAccountId = ({ auth: { userId } }: GuestState): number | undefined =>
  userId === noUser ? undefined : userId

/** Whether somebody with an account is there: then the store has all that members' features add to it. */
export const isSignedIn = (store: Pick<AppStore<Guest>, 'getState'>): store is AppStore =>
  selectAccountId(store.getState()) !== undefined

/** Whether somebody with an account was there before who isn't now. */
export const hasLeft = (now: GuestState, before: GuestState): boolean =>
  selectAccountId(before) !== undefined && selectAccountId(now) !== selectAccountId(before)

/** For listeners: whether somebody with an account is there now who wasn't before. */
export const hasSignedIn = (_: unknown, now: GuestState, before: GuestState): boolean =>
  selectAccountId(now) !== undefined && selectAccountId(now) !== selectAccountId(before)

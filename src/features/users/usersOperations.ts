import { guestLoad, guestOperation } from '../../store/operation'
import type { GuestState } from '../../store/state'
import type { AppDispatch, Guest } from '../../store/types'
import { selectCurrentUser } from '../auth/authSelectors'
import type { SettingsChange } from './settings'
import type { ProfileInfo, User } from './user'

/** Loads one person again; with a team, as a member of it. */
export const GetUser = guestLoad(
  'GetUser',
  ({ uid, groupId }: { uid: number; groupId?: number }, { services }) => services.users.getUser(uid, groupId),
  { pendingId: ({ uid }) => `GetUser-${uid}` },
)

interface ListUsersArgs {
  readonly userIds: readonly number[]
  /** Loads those again that are there already. */
  readonly areKnown?: boolean
}

/** Sees to it that these people are loaded, so that their names and pictures can be shown. */
export const ListUsers = guestLoad(
  'ListUsers',
  ({ userIds, areKnown = false }: ListUsersArgs, { state, services }) =>
    services.users.listUsersByIds(userIds.filter((id) => areKnown || !state.users[id])),
  // Each list for itself: whoever couldn't be loaded isn't forgotten when others are asked for.
  { pendingId: ({ userIds }) => `ListUsers-${userIds}` },
)

/** Loads the members of a team. */
export const ListGroupUsers = guestLoad(
  'ListGroupUsers',
  ({ groupId }: { groupId: number }, { services }) => services.users.listGroupUsers(groupId),
  { pendingId: ({ groupId }) => `${groupId}-ListGroupUsers` },
)

/** The same for a team of the user's, unless they are there or on their way. A large team has thousands. */
export const loadMembers =
  (groupId: number) =>
  (dispatch: AppDispatch<Guest>, getState: () => GuestState): void => {
    const { groups, pendingActions } = getState()
    const isLoaded = groups.groupUsers[groupId] || pendingActions[ListGroupUsers.pendingId({ groupId })]
    if (!isLoaded && groups.activeUserGroups.includes(groupId)) void dispatch(ListGroupUsers({ groupId }))
  }

/** Saves the fields that are in `info`, and no others. */
export const UpdateUserProfile = guestOperation(
  'UpdateUserProfile',
  ({ uid, info }: { uid: number; info: ProfileInfo }, { state, services }) => {
    const stored = state.users[uid]
    if (!stored) throw new Error('User not found')
    return services.users.updateUserProfile(stored, info)
  },
)

export const UpdateUserSettings = guestOperation(
  'UpdateUserSettings',
  (change: SettingsChange, { state, services }) =>
    services.users.updateUserSettings(signedIn(state).id, change),
)

export const UpdateChatMuteStatus = guestOperation(
  'UpdateChatMuteStatus',
  ({ chatId, isMute }: { chatId: number; isMute: boolean }, { state, services }) =>
    services.users.updateChatMuteStatus(signedIn(state).id, chatId, isMute),
)

/** Without a team the user has no primary one any more. */
export const UpdateUserPrimaryGroup = guestOperation(
  'UpdateUserPrimaryGroup',
  ({ newPrimaryGroup }: { newPrimaryGroup?: number }, { state, services }) =>
    services.users.updateUserPrimaryGroup(signedIn(state).id, newPrimaryGroup),
)

/** For operations that only make sense for somebody who is signed in. */
export function signedIn(state: GuestState): User {
  const user = selectCurrentUser(state)
  if (!user) throw new Error('Nobody is signed in')
  return user
}

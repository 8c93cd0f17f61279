import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectGroupUserIds } from '../groups/groupsSelectors'
import { displayName, isBot, type User } from './user'

export const selectUser = ({ users }: AppState, userId: number): User | undefined => users[userId]

/** The selected team's members in the gateway's order, as far as they are loaded, without its bots. */
export const selectGroupUsersWithoutBots: (state: AppState) => readonly User[] = createSelector(
  selectGroupUserIds,
  ({ users }: AppState) => users,
  ({ groups }: AppState) => groups.selectedGroup,
  (ids, users, groupId) => ids.flatMap((id) => users[id] ?? []).filter((user) => !isBot(user, groupId)),
)

/** The same, the longest names first. */
export const selectUsersWithoutBots: (state: AppState) => readonly User[] = createSelector(
  selectGroupUsersWithoutBots,
  (users) => users.toSorted((one, other) => displayName(other).length - displayName(one).length),
)

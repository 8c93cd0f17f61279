import { createSelector } from '@reduxjs/toolkit'
import type { GuestState } from '../../store/state'
import { selectGroupUserIds } from '../groups/groupsSelectors'
import { displayName, isBot, type User } from './user'

export const selectUser = ({ users }: GuestState, userId: number): User | undefined => users[userId]

/** The selected team's members in the gateway's order, as far as they are loaded, without its bots. */
export const selectGroupUsersWithoutBots: (state: GuestState) => readonly User[] = createSelector(
  selectGroupUserIds,
  ({ users }: GuestState) => users,
  ({ groups }: GuestState) => groups.selectedGroup,
  (ids, users, groupId) => ids.flatMap((id) => users[id] ?? []).filter((user) => !isBot(user, groupId)),
)

/** The same, the longest names first. */
export const selectUsersWithoutBots: (state: GuestState) => readonly User[] = createSelector(
  selectGroupUsersWithoutBots,
  (users) => users.toSorted((one, other) => displayName(other).length - displayName(one).length),
)

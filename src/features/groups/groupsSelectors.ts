import { createSelector } from '@reduxjs/toolkit'
import type { GuestState } from '../../store/state'
import type { MembershipRole } from '../memberships/membership'
import { byName, displayName, groupRole, isBot, type User } from '../users/user'
import { type Group, type GroupSport, noTeam } from './group'

/** The teams that the user belongs to, in the order of joining. */
export const selectUserGroups: (state: GuestState) => readonly Group[] = createSelector(
  ({ groups }: GuestState) => groups.groups,
  ({ groups }: GuestState) => groups.activeUserGroups,
  (groups, ids) => ids.flatMap((id) => groups[id] ?? []),
)

/** The selected team, if the user belongs to it: nothing once they have left. */
export const selectSelectedGroup = (state: GuestState): Group | undefined =>
  selectUserGroups(state).find(({ id }) => id === state.groups.selectedGroup)

export const selectGroupSport = (state: GuestState): GroupSport =>
  selectSelectedGroup(state)?.sport ?? 'rowing'

/** The selected team, or `noTeam`. */
export const selectGroupId = ({ groups }: GuestState): number => groups.selectedGroup ?? noTeam

/** The selected team, for operations that need one. */
export function selectedTeam({ groups }: GuestState): number {
  if (groups.selectedGroup === undefined) throw new Error('Please select a team first')
  return groups.selectedGroup
}

const nobody: readonly number[] = []

/** The ids of the selected team's members, bots included. */
export const selectGroupUserIds = ({ groups }: GuestState): readonly number[] =>
  groups.groupUsers[groups.selectedGroup ?? noTeam] ?? nobody

/** Whether a profile can be opened: only those of the selected team can. */
export function isInSameGroupAs({ groups, users }: GuestState, userId: number): boolean {
  const { groupUsers, selectedGroup = noTeam } = groups
  const user = users[userId]
  // Until all members are listed, each record tells of its own teams.
  return groupUsers[selectedGroup]?.includes(userId) ?? (user && groupRole(user, selectedGroup)) !== undefined
}

/** The people of each of the user's teams by name, without its bots; nothing for teams not loaded yet. */
export const selectMembersByGroup: (state: GuestState) => Readonly<Record<number, readonly User[]>> =
  createSelector(
    ({ groups }: GuestState) => groups.groupUsers,
    ({ users }: GuestState) => users,
    (groupUsers, users) =>
      Object.fromEntries(
        Object.entries(groupUsers).map(([groupId, ids]) => [
          groupId,
          byName(ids.flatMap((id) => users[id] ?? []).filter((user) => !isBot(user, Number(groupId)))),
        ]),
      ),
  )

/** The users whose name holds the text, in any case; everybody while nothing is searched for. */
export function searchUsers(users: readonly User[], query: string): readonly User[] {
  const wanted = query.trim().toLowerCase()
  return wanted ? users.filter((user) => displayName(user).toLowerCase().includes(wanted)) : users
}

/** The role that the opened invitation offers in this team, if it is for this one. */
export const invitedRole = ({ groups }: GuestState, groupId: number): MembershipRole | undefined =>
  groups.inviteData?.groupId === groupId ? groups.inviteData.role : undefined

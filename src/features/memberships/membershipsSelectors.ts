import { createSelector } from '@reduxjs/toolkit'
import type { AppState, GuestState } from '../../store/state'
import { selectCurrentUser } from '../auth/authSelectors'
import { type GroupSport, noTeam } from '../groups/group'
import { selectGroupId, selectGroupSport, selectMembersByGroup } from '../groups/groupsSelectors'
import { selectGroupSquads } from '../squads/squadsSelectors'
import { groupRole, isAthlete, isCoach, type User } from '../users/user'
import { type Membership, type MembershipRole, reaches } from './membership'

const membershipIn = (memberships: readonly Membership[], groupId: number | undefined) =>
  memberships.find(({ type, parentId }) => type === 'group' && parentId === groupId)

/** The signed-in user's membership of the selected team. */
export const selectGroupMembership = ({ memberships, groups }: GuestState): Membership | undefined =>
  membershipIn(memberships.memberships, groups.selectedGroup)

/** The signed-in user's role in the selected team, from which follows what they may do. */
export const selectRole = (state: GuestState): MembershipRole =>
  selectRoleIn(state, state.groups.selectedGroup)

/** The signed-in user's role in any of their teams. */
export function selectRoleIn(state: GuestState, groupId: number | undefined): MembershipRole {
  const { memberships, isListed } = state.memberships
  const user = selectCurrentUser(state)
  // Until the memberships are there, or when they couldn't be loaded, the user's record knows it too.
  const known = isListed || !user ? undefined : groupRole(user, groupId)
  return membershipIn(memberships, groupId)?.role ?? known ?? 'athlete'
}

/** The signed-in user's own record, in which their memberships are those of this moment. */
export const selectOwnRecord: (state: AppState) => User | undefined = createSelector(
  selectCurrentUser,
  selectGroupMembership,
  ({ memberships }: GuestState) => memberships.memberships,
  selectGroupSquads,
  (user, membership, memberships, squads): User | undefined => {
    if (!user || !membership) return user
    const { id: membershipId, parentId: groupId, role } = membership
    return {
      ...user,
      groups: [{ membershipId, groupId, role }],
      squads:
        squads?.flatMap(({ id: squadId, name: squadName }) => {
          const own = memberships.find(({ type, parentId }) => type === 'squad' && parentId === squadId)
          return own ? [{ membershipId: own.id, squadId, groupId, role: own.role, squadName }] : []
        }) ?? user.squads,
    }
  },
)

/** Somebody as a member of the selected team. */
export const selectMember = (state: AppState, userId: number): User | undefined =>
  userId === state.auth.userId ? selectOwnRecord(state) : state.users[userId]

/** Whether the signed-in user belongs to a squad. */
export const isMySquad = ({ memberships }: GuestState, squadId: number): boolean =>
  memberships.memberships.some(({ type, parentId }) => type === 'squad' && parentId === squadId)

/** Whether somebody with the one role may change the other; nobody but a coach changes their own. */
export const mayChangeRole = (own: MembershipRole, shown: MembershipRole, isCurrentUser: boolean): boolean =>
  reaches(own, isCurrentUser ? 'coach' : shown)

/** Somebody's role in the selected team. */
export function selectRoleOf(state: GuestState, userId: number): MembershipRole {
  if (userId === state.auth.userId) return selectRole(state)
  const user = state.users[userId]
  return (user && groupRole(user, state.groups.selectedGroup)) ?? 'athlete'
}

interface UserGroupDetails {
  readonly groupRole: MembershipRole
  readonly groupSport: GroupSport
  readonly currentSquadName?: string
}

/** Who somebody is in the selected team. */
export const selectUserGroupDetails: (state: AppState, userId: number) => UserGroupDetails = createSelector(
  selectRoleOf,
  selectGroupSport,
  selectSquadName,
  (groupRole, groupSport, currentSquadName) => ({ groupRole, groupSport, currentSquadName }),
)

function selectSquadName({ auth, groups, memberships, squads, users }: AppState, userId: number) {
  const own = memberships.memberships.flatMap(({ type, parentId }) => (type === 'squad' ? parentId : []))
  const joined = userId === auth.userId ? own : (users[userId]?.squads.map(({ squadId }) => squadId) ?? [])
  const groupSquads = squads.groupSquads[groups.selectedGroup ?? noTeam] ?? []
  return squads.squads[joined.find((id) => groupSquads.includes(id)) ?? -1]?.name
}

/** How many there are of each kind in the selected team; bots don't count. */
export const selectMemberCounts: (state: GuestState) => {
  readonly numAthletes: number
  readonly numSupporters: number
  readonly numCoaches: number
} = createSelector(selectMembersByGroup, selectGroupId, (members, groupId) => {
  const people = (members[groupId] ?? []).filter((user) => groupRole(user, groupId))
  const numAthletes = people.filter((user) => isAthlete(user, groupId)).length
  const numCoaches = people.filter((user) => isCoach(user, groupId)).length
  return { numAthletes, numCoaches, numSupporters: people.length - numAthletes - numCoaches }
})

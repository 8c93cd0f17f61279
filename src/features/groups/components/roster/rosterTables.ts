/*
 * Works out from the store which members stand in which of the roster's tables, by role or by
 * squad. Both views start from selectMembers, which puts in the user's own record and sorts by
 * name; the filters after it keep that order. The tables by role each apply a search, those by
 * squad apply none. createSelector remembers results, so a list stays the same object until its
 * inputs change.
 */
import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../../../store/state'
import type { MembershipRole } from '../../../memberships/membership'
import { selectOwnRecord } from '../../../memberships/membershipsSelectors'
import { selectGroupSquads } from '../../../squads/squadsSelectors'
import { byName, displayName, groupRole, isAthlete, type User } from '../../../users/user'
import { selectGroupUsersWithoutBots } from '../../../users/usersSelectors'
import { type GroupSport, groupSports } from '../../group'
import {
  UpdateAthletesSearchQuery,
  UpdateCoachesSearchQuery,
  UpdateSupportersSearchQuery,
} from '../../groupsOperations'
import { selectGroupSport } from '../../groupsSelectors'
import type { SportPosition } from '../../sportPosition'

/** Whether what was searched for is in a member's name, role, year of graduation or one of their positions. */
export function isFound(user: User, role: MembershipRole, sport: GroupSport, query: string): boolean {
  const wanted = query.trim().toLowerCase()
  // A blank search finds everybody.
  if (!wanted) return true
  const positions: readonly SportPosition[] = groupSports[sport].positions
  // The whole query has to be within one of these texts: for Ann Lee of 2027, "lee ann" is in the
  // second, while "annlee" and "ann 2027" are in none.
  return [
    displayName(user),
    `${user.lastName.trim()} ${user.firstName.trim()}`,
    role,
    String(user.highSchoolGraduationYear ?? ''),
    ...user.positions.filter((position) => positions.includes(position)),
  ].some((text) => text.toLowerCase().includes(wanted))
}

/**
 * The own record replaces the listed one, so a change of one's own role shows without listing the
 * users again. It isn't added if the list lacks it.
 */
const selectMembers = createSelector(selectGroupUsersWithoutBots, selectOwnRecord, (users, own) =>
  byName(users.map((user) => (user.id === own?.id ? own : user))),
)

/** The team squad by squad, and last the athletes who are in none, if there are any. */
export const selectSquadTables = createSelector(
  selectMembers,
  selectGroupSquads,
  ({ groups }: AppState) => groups.selectedGroup,
  (users, squads = [], groupId) => {
    const isIn = (user: User, squadId: number) => user.squads.some((own) => own.squadId === squadId)
    // Only athletes are listed as without a squad, while the squads' tables take members of any
    // role. Until the squads are loaded they count as none, which puts every athlete here.
    const others = users.filter(
      (user) => isAthlete(user, groupId) && !squads.some(({ id }) => isIn(user, id)),
    )
    // Whoever is in two squads stands in both tables.
    const tables = squads.map(({ id, name }) => ({
      id,
      title: name,
      members: users.filter((user) => isIn(user, id)),
    }))
    // Without squads the last table stays even when empty, so there is at least one table.
    const areAllInSquads = others.length === 0 && tables.length > 0
    return areAllInSquads ? tables : [...tables, { id: 0, title: 'No Squad', members: others }]
  },
)

/**
 * Each call makes a selector of its own, so a search in one table doesn't recompute the others.
 */
const rosterTable = (
  title: string,
  roles: readonly MembershipRole[],
  selectQuery: (state: AppState) => string | undefined,
  UpdateSearchQuery: typeof UpdateAthletesSearchQuery,
) => ({
  title,
  selectQuery,
  UpdateSearchQuery,
  selectMembers: createSelector(
    selectMembers,
    ({ groups }: AppState) => groups.selectedGroup,
    selectGroupSport,
    selectQuery,
    (users, groupId, sport, query = ''): readonly User[] =>
      users.filter((user) => {
        // As in RoleMenu, no role means athlete.
        const role = groupRole(user, groupId) ?? 'athlete'
        return roles.includes(role) && isFound(user, role, sport, query)
      }),
  ),
})

export type RosterTable = ReturnType<typeof rosterTable>

/** The roster's tables, in their order, each with a search of its own. */
export const rosterTables: readonly RosterTable[] = [
  rosterTable(
    'Athletes',
    ['athlete', 'captain'],
    ({ groups }) => groups.athletesSearchQuery,
    UpdateAthletesSearchQuery,
  ),
  rosterTable('Coaches', ['coach'], ({ groups }) => groups.coachesSearchQuery, UpdateCoachesSearchQuery),
  rosterTable(
    'Supporters',
    ['supporter'],
    ({ groups }) => groups.supportersSearchQuery,
    UpdateSupportersSearchQuery,
  ),
]

import { createAction } from '@reduxjs/toolkit'
import { guestLoad, guestOperation } from '../../store/operation'
import type { GroupInvite } from '../links/link'
import { changesOf, type Group, type GroupInfo, type NewGroup } from './group'
import { selectUserGroups } from './groupsSelectors'

/** Edits what is entered for a new team; `clearAll` begins anew. */
export const UpdateGroupInfo = createAction<NewGroup & { clearAll?: boolean }>('UpdateGroupInfo')

/** Keeps an opened invitation, or, without one, puts the last one aside. */
export const SetGroupInvite = createAction<{ invite?: GroupInvite }>('SetGroupInvite')

/** Forgets the team that was found by its code. */
export const ClearRegistrationGroup = createAction('ClearRegistrationGroup')

// The searches in the roster's tables.
export const UpdateAthletesSearchQuery = createAction<string | undefined>('UpdateAthletesSearchQuery')
export const UpdateCoachesSearchQuery = createAction<string | undefined>('UpdateCoachesSearchQuery')
export const UpdateSupportersSearchQuery = createAction<string | undefined>('UpdateSupportersSearchQuery')

/** The teams that the signed-in user belongs to. */
export const ListGroups = guestLoad('ListGroups', (_, { services }) => services.groups.listGroups())

/** How many belong to each of the user's teams, without its bots: for a number nobody needs thousands of people. */
export const CountMembers = guestLoad('CountMembers', async (_: undefined, { state, services }) => {
  const counts = selectUserGroups(state).map(async ({ id, teamCode }) => [
    id,
    await services.groups.countMembers(teamCode),
  ])
  return Object.fromEntries(await Promise.all(counts)) as Record<number, number>
})

/** Founds a team, which is selected from then on. */
export const CreateGroup = guestOperation('CreateGroup', (info: NewGroup, { services }) =>
  services.groups.createGroup(info),
)

/** Saves what was changed in a team since its form began with `before`. */
export const UpdateGroup = guestOperation(
  'UpdateGroup',
  ({ before, info }: { before: Group; info: GroupInfo }, { services }) =>
    services.groups.updateGroup(before.id, changesOf(before, info) ?? {}),
)

/** Finds a team by its code, or by that of an invitation. */
export const SearchGroup = guestOperation('SearchGroup', ({ teamCode }: { teamCode: string }, { services }) =>
  services.groups.searchGroup(teamCode),
)

/** Goes to another team of the user. It may be one that they joined on another device. */
export const SwitchGroup = guestOperation(
  'SwitchGroup',
  async ({ groupId }: { groupId: number }, { getState, dispatch }) => {
    const isMember = () => getState().groups.activeUserGroups.includes(groupId)
    if (!isMember()) await dispatch(ListGroups()).unwrap()
    if (!isMember()) throw new Error('You are not a member of this team')
  },
)

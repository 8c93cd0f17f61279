import { createReducer, type Draft, isAnyOf } from '@reduxjs/toolkit'
import { InitializeApp } from '../auth/authOperations'
import type { GroupInvite } from '../links/link'
import {
  CreateGroupMembership,
  EndMembership,
  RemoveUserFromGroup,
} from '../memberships/membershipsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import { type Group, type NewGroup, noTeam } from './group'
import {
  ClearRegistrationGroup,
  CountMembers,
  CreateGroup,
  ListGroups,
  SearchGroup,
  SetGroupInvite,
  SwitchGroup,
  UpdateAthletesSearchQuery,
  UpdateCoachesSearchQuery,
  UpdateGroup,
  UpdateGroupInfo,
  UpdateSupportersSearchQuery,
} from './groupsOperations'

export interface GroupsState {
  /** Every team loaded, also ones that the user has only found by their code. */
  readonly groups: Readonly<Record<number, Group>>
  /** The teams that the user belongs to, in the order of joining. */
  readonly activeUserGroups: readonly number[]
  /** The members of each of those teams, as far as they are loaded. */
  readonly groupUsers: Readonly<Record<number, readonly number[]>>
  /** How many members each of them has. */
  readonly memberCounts: Readonly<Record<number, number>>
  /** The team that everything else on the screens belongs to. */
  readonly selectedGroup?: number
  /** The fields that were filled in so far for a new team. */
  readonly info: NewGroup
  /** The team found by its code, while the user decides whether to join. */
  readonly groupJoiningInfo?: GroupJoiningInfo
  /** An invitation that was opened from a link; it outlives a sign-out. */
  readonly inviteData?: PendingInvite
  // The searches in the roster's tables.
  readonly athletesSearchQuery?: string
  readonly coachesSearchQuery?: string
  readonly supportersSearchQuery?: string
}

interface GroupJoiningInfo {
  readonly id: number
  /** Pictures of some members. */
  readonly images: readonly string[]
  readonly membersCount: number
}

interface PendingInvite extends GroupInvite {
  /** The team that the invitation's code found; it counts for no other. */
  readonly groupId?: number
}

/** The user's teams, with another in front when they don't belong to that one any more, or had none. */
function takeGroups(state: Draft<GroupsState>, groups: readonly Group[]) {
  const ids = groups.map(({ id }) => id)
  for (const group of groups) state.groups[group.id] = group
  for (const id of state.activeUserGroups) if (!ids.includes(id)) delete state.groupUsers[id]
  state.activeUserGroups = ids
  if (!ids.includes(state.selectedGroup ?? noTeam)) state.selectedGroup = ids[0]
}

function enter(state: Draft<GroupsState>, groupId: number) {
  if (!state.activeUserGroups.includes(groupId)) state.activeUserGroups.push(groupId)
  state.selectedGroup = groupId
}

/** Takes the team away, and goes on with the user's next one if it was in front. */
function leave(state: Draft<GroupsState>, groupId: number) {
  state.activeUserGroups = state.activeUserGroups.filter((id) => id !== groupId)
  delete state.groups[groupId]
  delete state.groupUsers[groupId]
  if (state.selectedGroup === groupId) state.selectedGroup = state.activeUserGroups[0]
}

const empty: GroupsState = { groups: {}, activeUserGroups: [], groupUsers: {}, memberCounts: {}, info: {} }

export const groupsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(SwitchGroup.fulfilled, (state, { meta }) => {
      state.selectedGroup = meta.arg.groupId
    })
    .addCase(InitializeApp.fulfilled, (state, { payload: { groups, selectedGroup } }) => {
      state.selectedGroup ??= selectedGroup
      takeGroups(state, groups)
    })
    .addCase(ListGroups.fulfilled, (state, { payload: groups }) => takeGroups(state, groups))
    .addCase(ListGroupUsers.fulfilled, (state, { payload: users, meta }) => {
      const { groupId } = meta.arg
      if (state.activeUserGroups.includes(groupId)) state.groupUsers[groupId] = users.map(({ id }) => id)
    })
    .addCase(CountMembers.fulfilled, (state, { payload }) => {
      state.memberCounts = payload
    })
    .addCase(CreateGroup.fulfilled, (state, { payload: group }) => {
      state.groups[group.id] = group
      state.info = {}
      enter(state, group.id)
    })
    .addCase(UpdateGroup.fulfilled, (state, { payload: group }) => {
      state.groups[group.id] = group
    })
    .addCase(SearchGroup.fulfilled, (state, { payload: { group, images, membersCount }, meta }) => {
      state.groups[group.id] = group
      state.groupJoiningInfo = { id: group.id, images: [...images], membersCount }
      if (state.inviteData?.groupCode === meta.arg.teamCode) state.inviteData.groupId = group.id
    })
    .addCase(CreateGroupMembership.fulfilled, (state, { payload: membership }) =>
      enter(state, membership.parentId),
    )
    .addCase(UpdateGroupInfo, (state, { payload: { clearAll, ...info } }) => {
      state.info = clearAll ? info : { ...state.info, ...info }
    })
    .addCase(SetGroupInvite, (state, { payload }) => {
      state.inviteData = payload.invite && {
        ...payload.invite,
        membersPictures: [...payload.invite.membersPictures],
      }
    })
    .addCase(ClearRegistrationGroup, (state) => {
      delete state.groupJoiningInfo
    })
    .addCase(UpdateAthletesSearchQuery, (state, { payload }) => {
      state.athletesSearchQuery = payload
    })
    .addCase(UpdateCoachesSearchQuery, (state, { payload }) => {
      state.coachesSearchQuery = payload
    })
    .addCase(UpdateSupportersSearchQuery, (state, { payload }) => {
      state.supportersSearchQuery = payload
    })
    .addMatcher(
      isAnyOf(EndMembership.fulfilled, RemoveUserFromGroup.fulfilled),
      (state, { payload: { membership, isCurrentUser } }) => {
        const { type, uid, parentId } = membership
        if (type !== 'group') return
        if (isCurrentUser) leave(state, parentId)
        else if (state.groupUsers[parentId])
          state.groupUsers[parentId] = state.groupUsers[parentId].filter((id) => id !== uid)
      },
    )
    .addMatcher(
      isAnyOf(
        InitializeApp.fulfilled,
        ListGroups.fulfilled,
        SearchGroup.fulfilled,
        CreateGroupMembership.fulfilled,
      ),
      (state) => {
        // An invitation has done its work once the user belongs to the team.
        if (state.activeUserGroups.includes(state.inviteData?.groupId ?? 0)) delete state.inviteData
      },
    ),
)

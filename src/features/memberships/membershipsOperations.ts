import { guestLoad, guestOperation, operation } from '../../store/operation'
import type { GuestState } from '../../store/state'
import { invitedRole, selectedTeam } from '../groups/groupsSelectors'
import { signedIn } from '../users/usersOperations'
import type { Membership, MembershipRole, ReasonInactive } from './membership'

/** Joins a team, which is selected from then on. */
export const CreateGroupMembership = guestOperation(
  'CreateGroupMembership',
  ({ groupId }: { groupId: number }, { state, services }) =>
    services.memberships.createGroupMembership(groupId, signedIn(state).id, invitedRole(state, groupId)),
)

/** The signed-in user's own. They are listed anew for every team, so that none joined meanwhile is missing. */
export const ListUserMemberships = guestLoad(
  'ListUserMemberships',
  (_, { state, services }) => services.memberships.listUserMemberships(signedIn(state).id),
  { scope: 'team' },
)

export const ListUsersSquadMemberships = guestLoad(
  'ListUsersSquadMemberships',
  ({ userIds }: { userIds: readonly number[] }, { services }) =>
    services.memberships.listUsersSquadMemberships(userIds),
)

/** Gives a member of the selected team another role. */
export const UpdateUserRole = guestOperation(
  'UpdateUserRole',
  async ({ uid, role }: { uid: number; role: MembershipRole }, { state, services }) => {
    const membership = await services.memberships.updateUserRole(selectedTeam(state), uid, role)
    return { membership, isCurrentUser: uid === signedIn(state).id }
  },
)

interface UpdateUserSquadArgs {
  readonly userId: number
  /** Without it they are in none afterwards. */
  readonly targetSquadId?: number | undefined
}

/** Moves a member of the selected team to another squad. Until they are in it, they stay where they were. */
export const UpdateUserSquad = operation(
  'UpdateUserSquad',
  async ({ userId: uid, targetSquadId }: UpdateUserSquadArgs, { state, services }) => {
    const groupId = selectedTeam(state)
    // Listed first: where somebody else puts them at the same moment, they stay.
    const [squads, memberships] = await Promise.all([
      services.squads.listSquads(groupId),
      services.memberships.listUsersSquadMemberships([uid]),
    ])
    const membership =
      targetSquadId === undefined
        ? undefined
        : await services.memberships.createSquadMembership(targetSquadId, uid)
    const others = memberships.filter(
      ({ parentId }) => parentId !== targetSquadId && squads.some(({ id }) => id === parentId),
    )
    const endedMemberships = await Promise.all(
      others.map(({ id }) => services.memberships.endMembership({ id, reason: 'removed' })),
    )
    const squad = squads.find(({ id }) => id === targetSquadId)
    return { endedMemberships, membership, squad, isCurrentUser: uid === signedIn(state).id }
  },
)

/** Ends a membership of a team or a squad; whoever leaves the selected team lands in their next one. */
export const EndMembership = guestOperation(
  'EndMembership',
  async ({ id, reason }: { id: number; reason: ReasonInactive }, { state, services }) =>
    ended(await services.memberships.endMembership({ id, reason }), state),
  { pendingId: ({ id }) => `EndMembership-${id}` },
)

interface RemoveUserFromGroupArgs {
  readonly userId: number
  readonly groupId: number
  /** Takes what they logged out of the team as well. */
  readonly removeData?: boolean
}

export const RemoveUserFromGroup = guestOperation(
  'RemoveUserFromGroup',
  async ({ userId: uid, groupId, removeData }: RemoveUserFromGroupArgs, { state, services }) =>
    ended(await services.memberships.removeUserFromGroup(groupId, uid, removeData), state),
)

const ended = (membership: Membership, state: GuestState) => ({
  membership,
  isCurrentUser: membership.uid === signedIn(state).id,
})

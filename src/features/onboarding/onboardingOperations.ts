import type { AppState } from '../../app/state'
import { quietly } from '../../store/failures'
import { operation } from '../../store/operation'
import { CreateAccount } from '../auth/authOperations'
import { CreateGroup } from '../groups/groupsOperations'
import { CreateGroupMembership } from '../memberships/membershipsOperations'
import { isPartial } from '../users/user'

const hasAccount = ({ auth: { user } }: AppState) => user !== undefined && !isPartial(user)

/** Joins a team, also for somebody who has yet to get their account. After a failure it can be run again. */
export const JoinTeam = operation(
  'JoinTeam',
  async ({ groupId }: { groupId: number }, { getState, dispatch }) => {
    if (!hasAccount(getState())) await dispatch(quietly(CreateAccount({ groupId }))).unwrap()
    // An account that was there after all, from an attempt that seemed to fail, joins nothing by itself.
    const isMember = getState().groups.activeUserGroups.includes(groupId)
    if (!isMember) await dispatch(quietly(CreateGroupMembership({ groupId }))).unwrap()
  },
  { failure: 'dialog' },
)

/** Founds the team that was entered, also for somebody who has yet to get their account. */
export const BuildTeam = operation(
  'BuildTeam',
  async (_, { getState, dispatch }) => {
    if (!hasAccount(getState())) await dispatch(quietly(CreateAccount({}))).unwrap()
    await dispatch(quietly(CreateGroup(getState().groups.info))).unwrap()
  },
  { failure: 'dialog' },
)

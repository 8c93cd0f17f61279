import { operation, quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { CreateAccount, UpdateRegistrationInfo } from '../auth/authOperations'
import { selectAccountId } from '../auth/authSelectors'
import { CreateGroup } from '../groups/groupsOperations'
import { CreateGroupMembership } from '../memberships/membershipsOperations'
import { changesOf } from '../users/user'
import { signedIn, UpdateUserProfile } from '../users/usersOperations'

/** Keeps a picture for the account to come, and gives it to the one that is there already. */
export const keepProfileImage =
  (image: string) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<void> => {
    dispatch(UpdateRegistrationInfo({ profileImage: image }))
    const uid = selectAccountId(getState())
    if (uid) await dispatch(UpdateUserProfile({ uid, info: { image } }))
  }

/** Creates the account. One that an earlier try has made gets what was corrected since. */
const keepAccount =
  (groupId?: number) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<void> => {
    const state = getState()
    const uid = selectAccountId(state)
    if (!uid) {
      await dispatch(quietly(CreateAccount({ groupId }))).unwrap()
      return
    }
    const { firstName, lastName, bio } = state.auth.info
    // Members who add a team aren't asked who they are.
    if (!firstName) return
    const info = changesOf(signedIn(state), { firstName, lastName, bio })
    if (Object.keys(info).length > 0) await dispatch(quietly(UpdateUserProfile({ uid, info }))).unwrap()
  }

/** Joins a team, also for somebody who has yet to get their account. After a failure it can be run again. */
export const JoinTeam = operation(
  'JoinTeam',
  async ({ groupId }: { groupId: number }, { getState, dispatch }) => {
    await dispatch(keepAccount(groupId))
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
    await dispatch(keepAccount())
    await dispatch(quietly(CreateGroup(getState().groups.info))).unwrap()
  },
  { failure: 'dialog' },
)

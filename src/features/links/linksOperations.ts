import { guestOperation } from '../../store/operation'
import { selectCurrentUser } from '../auth/authSelectors'
import { noTeam } from '../groups/group'
import { selectedTeam } from '../groups/groupsSelectors'
import type { MembershipRole } from '../memberships/membership'
import type { LinkType } from './link'

interface CreateGroupInviteLinkArgs {
  /** The selected one, if it isn't named. */
  readonly groupId?: number
  readonly role: MembershipRole
}

/** Makes the link by which people join a team in a role. */
export const CreateGroupInviteLink = guestOperation(
  'CreateGroupInviteLink',
  async ({ groupId, role }: CreateGroupInviteLinkArgs, { state, services }) => {
    const user = selectCurrentUser(state)
    const group = state.groups.groups[groupId ?? state.groups.selectedGroup ?? noTeam]
    if (!user || !group) throw new Error('Please select a team first')
    const link = await services.teamLinks.createGroupInviteLink({
      groupCode: group.teamCode,
      firsName: user.firstName,
      lastName: user.lastName,
      inviterPicture: user.image,
      groupPicture: group.picture || undefined,
      groupName: group.name,
      role,
    })
    return { groupId: group.id, role, link }
  },
)

/** Makes the link that opens a post of the selected team. */
export const CreatePostLink = guestOperation(
  'CreatePostLink',
  async ({ postId, type }: { postId: number; type: LinkType }, { state, services }) => {
    const groupId = selectedTeam(state)
    return { groupId, postId, type, link: await services.teamLinks.createPostLink(groupId, postId, type) }
  },
)

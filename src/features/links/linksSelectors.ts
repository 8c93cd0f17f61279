import type { GuestState } from '../../store/state'
import { noTeam } from '../groups/group'
import type { MembershipRole } from '../memberships/membership'
import type { LinkType } from './link'

interface Post {
  readonly groupId: number
  readonly postId: number
  readonly type: LinkType
}

export const postKey = ({ groupId, postId, type }: Post): string => `${groupId}-${postId}-${type}`

/** The link to a post of the selected team, if one was made already. */
export const selectPostLink = ({ groups, teamLinks }: GuestState, postId: number, type: LinkType) =>
  teamLinks.postLinks[postKey({ groupId: groups.selectedGroup ?? noTeam, postId, type })]

/** The selected team's invitation for a role, if one was made already. */
export const selectInviteLink = ({ groups, teamLinks }: GuestState, role: MembershipRole) =>
  teamLinks.groupInviteLinks[groups.selectedGroup ?? noTeam]?.[role]

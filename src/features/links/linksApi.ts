import {
  LinkData_LinkPath as LinkPath,
  Links,
  LinkData_OpenPostParams_LinkType as WireLinkType,
} from '../../../protocol/gen/halvex/app/v3/links_pb'
import type { Gateway } from '../../gateway/gateway'
import { wireEnum } from '../../gateway/wire'
import type { Settings } from '../../platform/settings'
import { wireRole } from '../memberships/membershipsApi'
import type { GroupInvite, LinkType } from './link'

const wireLinkType = wireEnum<LinkType>({
  announcement: WireLinkType.ANNOUNCEMENT,
  workout: WireLinkType.WORKOUT,
  video: WireLinkType.VIDEO,
  calendar: WireLinkType.CALENDAR_ENTRY,
  eventResults: WireLinkType.EVENT_RESULTS,
})

/** The gateway adds the members' pictures and their number. */
type NewInvite = Omit<GroupInvite, 'membersPictures' | 'totalMembers'>

/** `website` completes links that the gateway gives without their host. */
export function createLinksApi(gateway: Gateway, { website }: Settings) {
  const links = gateway.client(Links)
  const complete = ({ link = '' }: { link?: string }) => new URL(link, website).href
  return {
    createGroupInviteLink: async ({ firsName: firstName, role, ...invite }: NewInvite) =>
      complete(
        await links.createLink({
          data: {
            path: LinkPath.GROUP_INVITE,
            params: {
              case: 'groupInvite',
              value: { ...invite, firstName, role: wireRole.to(role), membersPictures: [], totalMembers: 0 },
            },
          },
        }),
      ),

    createPostLink: async (groupId: number, postId: number, type: LinkType) =>
      complete(
        await links.createLink({
          data: {
            path: LinkPath.OPEN_POST,
            params: { case: 'openPost', value: { groupId, postId, type: wireLinkType.to(type) } },
          },
        }),
      ),
  }
}

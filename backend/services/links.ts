import { Code } from '@connectrpc/connect'
import {
  type LinkData_GroupInviteParams,
  LinkData_LinkPath,
  Links,
  LinkData_OpenPostParams_LinkType as LinkType,
} from '../../protocol/gen/halvex/app/v3/links_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { createInvitationLink } from '../invitationLinks'
import { createInvitation, teamWithCode } from '../invitations'
import { levelOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'

const typeNames: Readonly<Record<LinkType, string>> = {
  [LinkType.ANNOUNCEMENT]: 'announcement',
  [LinkType.WORKOUT]: 'workout',
  [LinkType.VIDEO]: 'video',
  [LinkType.CALENDAR_ENTRY]: 'calendar',
  [LinkType.EVENT_RESULTS]: 'eventResults',
}

/** Addresses within the app: the path says what they open, the query all that is needed for it. */
export const links = service(Links, (backend) => {
  const { tables } = backend

  function inviteTo(
    { groupCode, role = MembershipRole.NOT_SET }: LinkData_GroupInviteParams,
    caller: Caller,
  ) {
    const group = teamWithCode(tables, groupCode ?? '')
    if (!group?.id) throw refuse('This team no longer exists.', Code.NotFound)
    const own = requireRole(tables, caller, group.id)
    // Athletes join by the team's code, which every member can pass on.
    const needsInvitation = levelOf(role) > levelOf(MembershipRole.ATHLETE)
    if (needsInvitation && levelOf(role) > levelOf(own.role))
      throw refuse('You can’t invite to a role above your own.')
    const invitation = { groupId: group.id, role, uid: caller.uid }
    const code = needsInvitation ? createInvitation(backend, invitation) : (group.teamCode ?? '')
    return createInvitationLink(backend, { ...invitation, groupCode: code })
  }

  return {
    createLink({ data }, caller) {
      const params = data?.params
      switch (params?.case) {
        case 'openRoute':
          return { link: linkTo('openRoute', { routeName: params.value.routeName }) }
        case 'openPost': {
          const { groupId, postId, type = LinkType.ANNOUNCEMENT } = params.value
          requireRole(tables, caller, groupId)
          return { link: linkTo('openPost', { groupId, postId, type: typeNames[type] }) }
        }
        case 'groupInvite':
          return { link: inviteTo(params.value, caller) }
        default:
          throw refuse(`A link needs its ${LinkData_LinkPath[data?.path ?? 0]} data.`, Code.InvalidArgument)
      }
    },
  }
})

/** The app's own origin goes in front, wherever this back end is reached. */
function linkTo(path: string, query: Readonly<Record<string, string | number | undefined>>): string {
  const known = Object.entries(query).filter(([, value]) => value !== undefined)
  const texts = known.map(([name, value]) => [name, String(value)])
  return `/${path}?${new URLSearchParams([['runtimeType', path], ...texts])}`
}

import { randomBytes } from 'node:crypto'
import { MembershipRole } from '../protocol/gen/halvex/app/v3/memberships_pb'
import type { Backend } from './backend'
import type { HttpHandler } from './http'
import { shownAs } from './people'
import { glanceAtMembers } from './services/groups'

/** What an invitation's link stands for. Who is in the team by then is looked up when it is opened. */
interface InvitationLink {
  /** The team's code, or that of an invitation to a role that needs one. */
  readonly groupCode: string
  readonly groupId: number
  readonly role: MembershipRole
  /** Who invites. */
  readonly uid: number
}

const path = '/join/'
const linksOf = ({ data }: Backend) => data.values<InvitationLink>('invitationLinks')

/** A link short enough for a chat, and for a code that phones read from across the room. */
export function createInvitationLink(backend: Backend, link: InvitationLink): string {
  const code = randomBytes(8).toString('hex')
  linksOf(backend).put(code, link)
  return path + code
}

/** The app's own address for the link: it has all that the invitation shows. */
export function addressBehind(backend: Backend, link: string): string | undefined {
  const { tables } = backend
  const known = linksOf(backend).get(link.slice(path.length))
  const group = tables.groups.get(known?.groupId ?? 0)
  if (!known || !group) return undefined
  const inviter = shownAs(tables, known.uid, group.id)
  const members = glanceAtMembers(tables, group.id)
  const query = {
    runtimeType: 'groupInvite',
    groupCode: known.groupCode,
    firsName: inviter?.firstName ?? group.name,
    lastName: inviter?.lastName ?? '',
    inviterPicture: inviter?.image,
    groupPicture: group.picture,
    groupName: group.name ?? '',
    membersPictures: JSON.stringify(members.pictures),
    totalMembers: String(members.count),
    role: known.role ? MembershipRole[known.role]?.toLowerCase() : undefined,
  }
  const texts = Object.entries(query).filter((entry): entry is [string, string] => entry[1] !== undefined)
  return `/groupInvite?${new URLSearchParams(texts)}`
}

/** Leads whoever opens a short link to the invitation; one that nobody made leads to the first page. */
export const invitationLinks =
  (backend: Backend): HttpHandler =>
  (_, response, { pathname }) => {
    if (!pathname.startsWith(path)) return false
    const location = addressBehind(backend, pathname) ?? '/'
    response.writeHead(302, { location, 'cache-control': 'no-store' }).end()
    return true
  }

import { isMembershipRole, type MembershipRole } from '../memberships/membership'

/** The kind of record that a link to a post points at. */
export type LinkType = 'announcement' | 'workout' | 'video' | 'calendar' | 'eventResults'

const linkTypes: readonly LinkType[] = ['announcement', 'workout', 'video', 'calendar', 'eventResults']

/** An invitation to a team, as its link tells of it. */
export interface GroupInvite {
  readonly groupCode: string
  /** The inviter's; the name is spelled like this in links. */
  readonly firsName: string
  readonly lastName: string
  readonly inviterPicture?: string
  readonly groupPicture?: string
  readonly groupName: string
  readonly membersPictures: readonly string[]
  readonly totalMembers: number
  readonly role: MembershipRole
}

/** The content of a link. */
export type LinkData =
  | { readonly path: 'openRoute'; readonly routeName: string }
  | { readonly path: 'groupInvite'; readonly invite: GroupInvite }
  | {
      readonly path: 'openPost'
      readonly groupId: number
      readonly postId: number
      readonly type: LinkType
    }

/** Whether an address is one of our links at all; `readLink` then tells what it opens. */
export const isAppLink = (address: string): boolean =>
  /^(openRoute|groupInvite|openPost)$/.test(pathOf(address))

const pathOf = (address: string) => new URL(address).pathname.replaceAll('/', '')

/** Reads an opened link; throws when it lacks something, for a link is written by anybody. */
export function readLink(address: string): LinkData {
  const path = pathOf(address)
  const query = new URL(address).searchParams
  const kind = query.get('runtimeType')
  if (kind !== path) throw new Error(`Invalid union type "${kind}"!`)

  const text = (name: string) => {
    const value = query.get(name)
    if (value === null) throw new Error(`The link has no ${name}`)
    return value
  }
  const wholeNumber = (name: string) => {
    const value = text(name)
    if (!/^-?\d+$/.test(value)) throw new Error(`The link’s ${name} is no number: ${value}`)
    return Number(value)
  }

  switch (path) {
    case 'openRoute':
      return { path, routeName: text('routeName') }
    case 'openPost': {
      const type = linkTypes.find((known) => known === query.get('type'))
      if (!type) throw new Error(`The link points at something unknown: ${query.get('type')}`)
      return { path, groupId: wholeNumber('groupId'), postId: wholeNumber('postId'), type }
    }
    case 'groupInvite': {
      const role = query.get('role') ?? 'athlete'
      if (!isMembershipRole(role)) throw new Error(`The link invites to an unknown role: ${role}`)
      const membersPictures: unknown = JSON.parse(text('membersPictures'))
      if (!Array.isArray(membersPictures) || !membersPictures.every((picture) => typeof picture === 'string'))
        throw new Error('The link’s membersPictures are no list of texts')
      return {
        path,
        invite: {
          groupCode: text('groupCode'),
          firsName: text('firsName'),
          lastName: text('lastName'),
          inviterPicture: query.get('inviterPicture') ?? undefined,
          groupPicture: query.get('groupPicture') ?? undefined,
          groupName: text('groupName'),
          membersPictures,
          totalMembers: wholeNumber('totalMembers'),
          role,
        },
      }
    }
    default:
      throw new Error(`Unknown link: ${path}`)
  }
}

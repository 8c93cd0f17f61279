import { nullIfEmpty } from '../../lib/texts'
import type { MembershipRole } from '../memberships/membership'
import { displayName, groupRole, type User } from '../users/user'

/** The whole team's chat, that of people with certain roles, or one among people who were chosen. */
export type ChatType = 'group' | 'role' | 'user'

/** A conversation within a team. */
export interface Chat {
  readonly id: number
  readonly type: ChatType
  readonly groupId: number
  /** Who made it; nothing for chats that a team has by itself. */
  readonly userId?: number
  readonly lastModifiedByUid?: number
  /** Who takes part in a `user` chat. */
  readonly users: readonly number[]
  /** The roles that take part in a `role` chat. */
  readonly roles: readonly MembershipRole[]
  readonly name?: string
  readonly description?: string
  /** The address of its picture. */
  readonly image?: string
  readonly createdAt: number
  readonly updatedAt: number
  readonly unreadNotificationsCount: number
}

/** What can be edited of a chat. */
export type ChatInfo = Pick<Chat, 'name' | 'description' | 'image'>

/** A chat that is yet to be made. */
export interface NewChat extends ChatInfo {
  readonly groupId: number
  readonly users: readonly number[]
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    chat: NewChat
  }
}

/** Whether a chat is so small that nobody can leave it, or be removed. */
export const hasMinimumMembers = ({ type, users }: Chat): boolean => type === 'user' && users.length < 4

const isFor =
  (...wanted: readonly MembershipRole[]) =>
  ({ roles }: Chat): boolean =>
    wanted.every((role) => roles.includes(role))

// One chat can be several of these.
export const isCoachesChat = isFor('coach', 'bot')
export const isLeadershipChat = isFor('coach', 'captain', 'bot')
export const isSupportersChat = isFor('supporter', 'bot')
export const isCoachesAndSupportersChat = isFor('coach', 'supporter', 'bot')

/** Those after whom a chat is called: one without a name is. */
export const namesakesOf = ({ name, users }: Chat): readonly number[] => (name ? [] : users)

/** The chat's `users`; nobody until all are loaded, for with only some of them it would pass for another chat. */
export function getChatUsers({ users }: Chat, loaded: Readonly<Record<number, User>>): readonly User[] {
  const people = users.flatMap((id) => loaded[id] ?? [])
  return people.length < users.length ? [] : people
}

/** The members of the team who take part in a chat. */
export function membersOf(
  { type, groupId, users, roles }: Chat,
  teammates: readonly User[],
): readonly User[] {
  if (type === 'group') return teammates
  if (type === 'user') return teammates.filter(({ id }) => users.includes(id))
  return teammates.filter((user) => {
    const role = groupRole(user, groupId)
    return role && roles.includes(role)
  })
}

/** The name of a chat, or else those in it; `users` are the ones that `getChatUsers` gives. */
export function formatChatTitle({ type, name }: Chat, users: readonly User[], currentUserId: number): string {
  if (type === 'group') return 'Team Chat'
  if (name) return name
  if (users.length === 1) return 'Personal Chat'
  const names = users.filter(({ id }) => id !== currentUserId).map(displayName)
  if (names.length < 4) return names.join(', ')
  return `${names.slice(0, 2).join(', ')} and ${names.length - 2} others`
}

/** Who joins a chat by themselves: "All coaches and captains are". Nothing for chats whose people are chosen. */
export function automaticMembers({ type, roles }: Chat): string | undefined {
  if (type === 'user') return undefined
  if (type === 'group') return 'Entire team is'
  const named = { coach: 'coaches', captain: 'captains', supporter: 'supporters' } as const
  const present = (['coach', 'captain', 'supporter'] as const).filter((role) => roles.includes(role))
  return `All ${present.map((role) => named[role]).join(' and ') || 'members'} are`
}

/** The fields that `info` changes in a chat; one that is there without a value is emptied. */
export function changesOf(chat: ChatInfo, info: ChatInfo): ChatInfo {
  const [name, description] = [nullIfEmpty(info.name), nullIfEmpty(info.description)]
  return {
    ...(name !== nullIfEmpty(chat.name) && { name }),
    ...(description !== nullIfEmpty(chat.description) && { description }),
    ...(info.image && info.image !== chat.image && { image: info.image }),
  }
}

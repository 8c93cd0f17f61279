import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import type { User } from '../users/user'
import { selectGroupUsersWithoutBots } from '../users/usersSelectors'
import { type Chat, formatChatTitle, getChatUsers, membersOf } from './chat'

export const selectChat = ({ chats }: AppState, chatId: number): Chat | undefined => chats.chats[chatId]

/** The id of the chat that lies over the list in the chats' tab. */
export const selectCurrentChat = ({ chats }: AppState): number | undefined => chats.currentChat?.chatId

const selectChatIds = ({ chats, groups }: AppState) => chats.chatsByGroup[groups.selectedGroup ?? noTeam]

/** Whether the user is in this chat of the selected team, as far as its chats are loaded. */
export const takesPart = (state: AppState, chatId: number): boolean =>
  selectChatIds(state)?.includes(chatId) ?? false

/** Whether the user has left a chat or its team, or was taken out of it. */
export function isOutOf({ chats, groups }: AppState, chatId: number): boolean {
  const groupId = chats.chats[chatId]?.groupId
  if (groupId === undefined) return false
  return !groups.activeUserGroups.includes(groupId) || chats.chatsByGroup[groupId]?.includes(chatId) === false
}

/** The selected team's chats that the user takes part in: the team's own, then the liveliest; nothing until loaded. */
export const selectGroupChats: (state: AppState) => readonly Chat[] | undefined = createSelector(
  selectChatIds,
  ({ chats }: AppState) => chats.chats,
  ({ messages }: AppState) => messages.lastMessages,
  (ids, chats, lastMessages) => {
    const timeOf = ({ id, updatedAt }: Chat) => lastMessages[id]?.createdAt ?? updatedAt
    const isTeamChat = ({ type }: Chat) => Number(type === 'group')
    return ids
      ?.flatMap((id) => chats[id] ?? [])
      .sort((one, other) => isTeamChat(other) - isTeamChat(one) || timeOf(other) - timeOf(one))
  },
)

/** The number of unread messages in the selected team: the sum of those that stand at its chats. */
export const selectUnreadMessages = (state: AppState): number =>
  (selectChatIds(state) ?? []).reduce(
    (sum, id) => sum + (selectChat(state, id)?.unreadNotificationsCount ?? 0),
    0,
  )

/** The people who can be mentioned in a chat: the members of the selected team who take part in it, without bots. */
export const selectChatUsers: (state: AppState, chatId: number) => readonly User[] = createSelector(
  selectChat,
  selectGroupUsersWithoutBots,
  (chat, teammates) => (chat ? membersOf(chat, teammates) : []),
)

/** The title of a chat; "Chat" until that is loaded, and everybody after whom it is called. */
export function selectChatTitle(state: AppState, chatId: number): string {
  const chat = selectChat(state, chatId)
  return (chat && formatChatTitle(chat, getChatUsers(chat, state.users), state.auth.userId ?? 0)) || 'Chat'
}

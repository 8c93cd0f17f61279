import { createAction } from '@reduxjs/toolkit'
import type { Navigation } from '../../navigation'
import { createNews } from '../../store/lateAnswers'
import { load, operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { SwitchGroup } from '../groups/groupsOperations'
import { SetTab } from '../home/home'
import { ListUsers, signedIn } from '../users/usersOperations'
import { type Chat, type ChatInfo, type NewChat, namesakesOf } from './chat'
import { selectCurrentChat, takesPart } from './chatsSelectors'
import { peopleIn } from './message'
import { GetMessages, UpdateMessageInfo } from './messagesOperations'

/** Loads all chats of the selected team, and what was last said in them. */
export const GetChats = load(
  'GetChats',
  async (_, { state, services, dispatch }) => {
    const groupId = state.groups.selectedGroup
    if (groupId === undefined) throw new Error('No team is selected')
    const { chats, lastMessages } = await services.chats.listChats(groupId)
    const named = [...peopleIn(lastMessages), ...chats.flatMap(namesakesOf)]
    await dispatch(ListUsers({ userIds: [...new Set(named)] }))
    return { groupId, chats, lastMessages }
  },
  { scope: 'team' },
)

export const CreateChat = operation(
  'CreateChat',
  ({ submissionId, ...chat }: NewChat & { submissionId?: string }, { services }) =>
    services.chats.createChat(chat, submissionId),
)

/** Saves what was edited of a chat. */
export const UpdateChat = operation(
  'UpdateChat',
  ({ before, info }: { before: Chat; info: ChatInfo }, { services }) =>
    services.chats.updateChat(before, info),
)

export const AddUserToChat = operation(
  'AddUserToChat',
  ({ chatId, newUsers }: { chatId: number; newUsers: readonly number[] }, { services }) =>
    services.chats.addUsersToChat(chatId, newUsers),
)

/** Takes somebody out of a chat, or lets the user themselves leave it. */
export const RemoveUserFromChat = operation(
  'RemoveUserFromChat',
  async ({ chatId, userId }: { chatId: number; userId: number }, { state, services }) => {
    const chat = await services.chats.removeUserFromChat(chatId, userId)
    return { chat, hasLeft: userId === signedIn(state).id }
  },
)

/** Forgets which chats a team has, so that they load afresh. */
export const ClearGroupChats = createAction<{ groupId: number }>('ClearGroupChats')

/** How many messages are unread, by chat. */
export const SetUnread = createNews<Readonly<Record<number, number>>>('SetUnread')

/** Counts one message more as unread. */
export const addUnread =
  ({ chatId }: { readonly chatId: number }) =>
  (dispatch: AppDispatch, getState: () => AppState) => {
    const chat = getState().chats.chats[chatId]
    if (chat) dispatch(SetUnread({ [chatId]: chat.unreadNotificationsCount + 1 }))
  }

/** Loads what may have happened in the chats while this device heard nothing. */
export const catchUpOnChats = () => (dispatch: AppDispatch, getState: () => AppState) => {
  void dispatch(GetChats())
  const chatId = selectCurrentChat(getState())
  if (chatId !== undefined) void dispatch(GetMessages({ chatId }))
}

// The chats' tab

/** The chat that lies over the list. */
export interface OpenChat {
  readonly chatId: number
  /** Whether its field holds already what is to be shared. */
  readonly pushedBySharing?: boolean
}

/** Puts a chat over the list, or, without one, returns to the list. */
export const SetCurrentChat = createAction<OpenChat | undefined>('SetCurrentChat')

/** Lets the user choose the chat that gets what they share. */
export const SetSharing = createAction<boolean>('SetSharing')

interface OpenChatArgs extends OpenChat {
  /** The team that it belongs to, for a chat that may not be loaded. */
  readonly groupId?: number
}

/**
 * Opens a chat in its tab, from anywhere: `await dispatch(openChat(navigate, { chatId }))`. It stays closed when a page
 * over it stays open, since something is written there. Returns false when the user no longer takes part in it.
 */
export const openChat =
  (navigate: Pick<Navigation, 'toFirstPage'>, { groupId, ...chat }: OpenChatArgs) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<boolean> => {
    const isIn = () => takesPart(getState(), chat.chatId)
    const team = groupId ?? getState().chats.chats[chat.chatId]?.groupId
    if (team !== undefined && team !== getState().groups.selectedGroup) {
      // The team stays the same when the user goes on writing on a page over the chat.
      if (!(await navigate.toFirstPage())) return true
      const result = await dispatch(SwitchGroup({ groupId: team }))
      if (!SwitchGroup.fulfilled.match(result)) return true
    }
    if (!isIn()) await dispatch(GetChats())
    if (!isIn()) return false
    if (!(await navigate.toFirstPage())) return true
    // A form that was closed on the way has led back to its own team.
    if (team !== undefined && team !== getState().groups.selectedGroup)
      await dispatch(SwitchGroup({ groupId: team }))
    dispatch(SetTab('chats'))
    dispatch(SetCurrentChat(chat))
    return true
  }

/** Returns from the open chat to the list, and there from choosing where something is shared. */
export const closeChat = () => (dispatch: AppDispatch, getState: () => AppState) => {
  const { isSharing } = getState().chats
  dispatch(SetCurrentChat())
  // The field is emptied: what wasn't sent is no beginning for what is shared next.
  if (isSharing) dispatch(UpdateMessageInfo({ clearAll: true }))
}

/** Follows a tap on the chats' tab while it is in front: returns to the list, and there loads the list afresh. */
export const reselectChats = () => (dispatch: AppDispatch, getState: () => AppState) => {
  const { chats, groups } = getState()
  if (chats.currentChat || chats.isSharing) {
    dispatch(closeChat())
  } else if (groups.selectedGroup !== undefined) {
    dispatch(ClearGroupChats({ groupId: groups.selectedGroup }))
    void dispatch(GetChats())
  }
}

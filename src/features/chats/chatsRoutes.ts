import { route } from '../../navigation'
import type { Chat, ChatInfo, NewChat } from './chat'

/** Makes a new chat, or changes one. */
export const ChatConfigurationRoute = route<{ readonly chatId?: number }>('ChatConfigurationRoute')
export const ChatMembersSelectionRoute = route<{
  readonly info: ChatInfo
  /** Makes the chat, and gives nothing when that failed. */
  readonly create: (chat: NewChat) => Promise<Chat | undefined>
}>('ChatMembersSelectionRoute')
export const AddChatMembersRoute = route<{ readonly chatId: number }>('AddChatMembersRoute')
export const ChatDetailsRoute = route<{ readonly chatId: number }>('ChatDetailsRoute')

/** Chooses the team with which something is shared that came from another app. */
export const ShareToGroupRoute = route('ShareToGroupRoute')

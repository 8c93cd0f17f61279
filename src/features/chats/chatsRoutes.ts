import { route } from '../../navigation'
import type { ChatInfo } from './chat'

/** Makes a new chat, or changes one. */
export const ChatConfigurationRoute = route<{ readonly chatId?: number }>('ChatConfigurationRoute', {
  page: () => import('./ChatConfigurationPage'),
})
export const ChatMembersSelectionRoute = route<{ readonly info: ChatInfo }>('ChatMembersSelectionRoute', {
  page: () => import('./ChatMembersSelectionPage'),
})
export const AddChatMembersRoute = route<{ readonly chatId: number }>('AddChatMembersRoute', {
  page: () => import('./AddChatMembersPage'),
})
export const ChatDetailsRoute = route<{ readonly chatId: number }>('ChatDetailsRoute', {
  page: () => import('./ChatDetailsPage'),
})

/** Chooses the team with which something is shared that came from another app. */
export const ShareToGroupRoute = route('ShareToGroupRoute', {
  page: () => import('./ShareToGroupPage'),
})

export const chatsRoutes = [
  ChatConfigurationRoute,
  ChatMembersSelectionRoute,
  AddChatMembersRoute,
  ChatDetailsRoute,
  ShareToGroupRoute,
]

import { route } from '../../navigation'

export const ChatConfigurationRoute = route<{ chatId?: number }>('ChatConfigurationRoute', {
  page: () => import('./ChatConfigurationPage'),
})
export const ChatMembersSelectionRoute = route('ChatMembersSelectionRoute', {
  page: () => import('./ChatMembersSelectionPage'),
})
export const AddChatMembersRoute = route<{ chatId: number }>('AddChatMembersRoute', {
  page: () => import('./AddChatMembersPage'),
})
export const ChatDetailsRoute = route<{ chatId: number }>('ChatDetailsRoute', {
  page: () => import('./ChatDetailsPage'),
})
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

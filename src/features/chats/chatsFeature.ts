import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { chatSender } from './chatSender'
import { createChatsApi } from './chatsApi'
import { chatsListeners } from './chatsListeners'
import * as routes from './chatsRoutes'
import { type ChatsState, chatsReducer } from './chatsSlice'
import { messageSender } from './messageSender'
import { createMessagesApi } from './messagesApi'
import { type MessagesState, messagesReducer } from './messagesSlice'

declare module '../../store/state' {
  interface AppState {
    readonly chats: ChatsState
    readonly messages: MessagesState
  }
  interface Services {
    readonly chats: ReturnType<typeof createChatsApi>
    readonly messages: ReturnType<typeof createMessagesApi>
  }
}

export const chatsFeature: Feature = {
  state: { chats: chatsReducer, messages: messagesReducer },
  services: { chats: createChatsApi, messages: createMessagesApi },
  listeners: chatsListeners,
  senders: { chat: chatSender, message: messageSender },
  pages: pages(routes, {
    ChatConfigurationRoute: () => import('./ChatConfigurationPage'),
    ChatMembersSelectionRoute: () => import('./ChatMembersSelectionPage'),
    AddChatMembersRoute: () => import('./AddChatMembersPage'),
    ChatDetailsRoute: () => import('./ChatDetailsPage'),
    ShareToGroupRoute: () => import('./ShareToGroupPage'),
  }),
}

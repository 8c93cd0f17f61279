import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { GetChats, SetCurrentChat } from './chatsOperations'

export const chatsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => {
    dispatch(SetCurrentChat())
    void dispatch(GetChats())
  })

  // Whoever looks at their chats sees them as they are now.
  listen({
    predicate: (_, { navigation }, before) =>
      navigation.homeTab === 'chats' && before.navigation.homeTab !== 'chats',
    effect: (_, { dispatch }) => void dispatch(GetChats()),
  })
}

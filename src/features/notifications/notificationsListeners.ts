import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { GetUnreadNotificationCount } from './notificationsOperations'

export const notificationsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(GetUnreadNotificationCount()))
}

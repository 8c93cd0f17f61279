import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { ListUserMemberships } from './membershipsOperations'

export const membershipsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(ListUserMemberships()))
}

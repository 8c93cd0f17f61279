import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { onTeamSelected } from '../groups/onTeamSelected'
import { ListUserMemberships } from './membershipsOperations'

export const membershipsListeners: Listeners<Guest> = (listen) => {
  onTeamSelected(listen, (_, { dispatch }) => void dispatch(ListUserMemberships()))
}

import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { GetPaceManagement } from './calendarOperations'

export const calendarListeners: Listeners = (listen) =>
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetPaceManagement({ groupId })))

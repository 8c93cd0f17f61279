import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { GetEarliestWorkoutDate } from './workoutsOperations'

export const workoutsListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetEarliestWorkoutDate({ groupId })))
}

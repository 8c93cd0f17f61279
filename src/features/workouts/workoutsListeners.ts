import type { Listeners } from '../../store/listeners'
import { hasSignedIn } from '../auth/authSelectors'
import { onTeamSelected } from '../groups/onTeamSelected'
import { GetEarliestWorkoutDate, GetWorkoutSharingPermission } from './workoutsOperations'

export const workoutsListeners: Listeners = (listen) => {
  listen({
    predicate: hasSignedIn,
    effect: (_, { dispatch }) => void dispatch(GetWorkoutSharingPermission()),
  })

  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetEarliestWorkoutDate({ groupId })))
}

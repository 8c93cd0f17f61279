import { second } from '../../lib/spans'
import { useRegularly } from '../../lib/useRegularly'
import { useAppStore } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { ListLineups } from './lineupsOperations'

/**
 * Keeps a team's board as it is stored. On race morning several people set the boats at once, and a laptop that stays
 * open gets no pushes: so it asks again and again, as long as the board is in sight.
 */
export function useFollowedLineups(groupId: number) {
  const { getState } = useAppStore()
  const loaded = useLoaded(ListLineups, { groupId })
  useRegularly(3 * second, () => {
    if (!getState().pendingActions[ListLineups.typePrefix]) loaded.reload()
  })
  return loaded
}

import { useEffectEvent, useLayoutEffect } from 'react'
import { second } from '../../lib/spans'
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
  const look = useEffectEvent(() => {
    const isAsked = getState().pendingActions[ListLineups.typePrefix]
    if (!isAsked && document.visibilityState === 'visible') loaded.reload()
  })
  // A hidden page keeps its effects, but for its layout effects.
  useLayoutEffect(() => {
    const timer = setInterval(() => look(), 3 * second)
    return () => clearInterval(timer)
  }, [])
  return loaded
}

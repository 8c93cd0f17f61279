import { useEffectEvent, useLayoutEffect } from 'react'
import { second } from '../../lib/spans'
import { useAppDispatch } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { ListLineups } from './lineupsOperations'

const pause = 3 * second

/**
 * Keeps a team's board as it is stored. On race morning several people set the boats at once, and a laptop that stays
 * open gets no pushes: so it asks again and again, as long as the board is in sight.
 */
export function useFollowedLineups(groupId: number) {
  const dispatch = useAppDispatch()
  const ask = useEffectEvent(async () => {
    if (document.visibilityState === 'visible') await dispatch(ListLineups({ groupId }))
  })
  // A hidden page keeps its effects, but for its layout effects.
  useLayoutEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = () => {
      timer = setTimeout(() => void ask().then(() => timer && wait()), pause)
    }
    wait()
    return () => {
      clearTimeout(timer)
      timer = undefined
    }
  }, [])
  return useLoaded(ListLineups, { groupId })
}

import { useMemo } from 'react'
import { useToday } from '../../lib/useNow'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { type StreaksViewModel, viewStreaks, type Week } from './streak'
import { ListStreaks } from './streaksOperations'

/** The signed-in user's streaks as they are today; nothing until they were loaded. */
export function useStreaks({ startOnMonday }: Week): StreaksViewModel | undefined {
  const today = useToday()
  const streaks = useAppSelector(({ streaks }) => streaks.overallStreaks)
  useLoaded(ListStreaks)
  return useMemo(
    () => streaks && viewStreaks(streaks, { startOnMonday }, today),
    [streaks, startOnMonday, today],
  )
}

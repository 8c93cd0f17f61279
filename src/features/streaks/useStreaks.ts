import { useMemo } from 'react'
import { useAppSelector } from '../../store/hooks'
import { type StreaksViewModel, viewStreaks, type Week } from './streak'

/** The signed-in user's streaks; nothing until they were loaded. */
export function useStreaks({ startOnMonday }: Week): StreaksViewModel | undefined {
  const streaks = useAppSelector(({ streaks }) => streaks.overallStreaks)
  return useMemo(() => streaks && viewStreaks(streaks, { startOnMonday }), [streaks, startOnMonday])
}

import type { ReactNode } from 'react'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { useAppDispatch, useFailure } from '../../store/hooks'
import styles from './OverallStreaks.module.css'
import type { StreaksViewModel, Week } from './streak'
import { ListStreaks } from './streaksOperations'
import { useStreaks } from './useStreaks'

interface OverallStreaksProps extends Week {
  children: (streaks: StreaksViewModel) => ReactNode
}

/** Draws the signed-in user's streaks once they are loaded. */
export function OverallStreaks({ startOnMonday, children }: OverallStreaksProps) {
  const dispatch = useAppDispatch()
  const streaks = useStreaks({ startOnMonday })
  const failure = useFailure(ListStreaks)
  if (streaks) return children(streaks)
  return (
    <div className={styles.middle}>
      <HXLoadingState failure={failure} onRetry={() => void dispatch(ListStreaks())} />
    </div>
  )
}

import type { ReactNode } from 'react'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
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
      {failure ? (
        <HXFailedState message={failure.message} onRetry={() => void dispatch(ListStreaks())} />
      ) : (
        <HXLoadingIndicator />
      )}
    </div>
  )
}

import type { ReactNode } from 'react'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { useLoaded } from '../../store/useLoaded'
import styles from './OverallStreaks.module.css'
import type { StreaksViewModel, Week } from './streak'
import { ListStreaks } from './streaksOperations'
import { useStreaks } from './useStreaks'

interface OverallStreaksProps extends Week {
  children: (streaks: StreaksViewModel) => ReactNode
}

/** Draws the signed-in user's streaks once they are loaded. */
export function OverallStreaks({ startOnMonday, children }: OverallStreaksProps) {
  const streaks = useStreaks({ startOnMonday })
  const { failure, reload } = useLoaded(ListStreaks)
  if (streaks) return children(streaks)
  return (
    <div className={styles.middle}>
      <HXLoadingState failure={failure} onRetry={reload} />
    </div>
  )
}

import { lazy, Suspense, useEffect } from 'react'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { ListLoadManagements } from '../../workouts/workoutsOperations'
import { selectLoadManagements } from '../../workouts/workoutsSelectors'
import styles from './ReadinessTile.module.css'

const ReadinessChart = lazy(() => import('./ReadinessChart'))

/** How ready somebody is to perform, from what they have trained. It loads that once. */
export function ReadinessTile({ userId }: { userId: number }) {
  const dispatch = useAppDispatch()
  const entries = useAppSelector((state) => selectLoadManagements(state, userId))
  const failure = useFailure(ListLoadManagements.pendingId({ userId }))
  const isKnown = entries !== undefined
  useEffect(() => {
    if (!isKnown) void dispatch(ListLoadManagements({ userId }))
  }, [isKnown, userId, dispatch])

  if (!entries)
    return (
      <div className={styles.middle}>
        {failure ? (
          <HXFailedState
            message={failure.message}
            onRetry={() => void dispatch(ListLoadManagements({ userId }))}
          />
        ) : (
          <HXLoadingIndicator />
        )}
      </div>
    )
  return (
    <Suspense
      fallback={
        <div className={styles.middle}>
          <HXLoadingIndicator />
        </div>
      }
    >
      <div className={styles.chart}>
        <ReadinessChart entries={entries} />
        {entries.length === 0 && (
          <div className={styles.notice}>
            <ProfileEmptyState component="readiness" userId={userId} className={styles.empty} />
          </div>
        )}
      </div>
    </Suspense>
  )
}

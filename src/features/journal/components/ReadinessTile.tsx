import { lazy, Suspense } from 'react'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useOnShow } from '../../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { ListLoadManagements } from '../../workouts/workoutsOperations'
import { selectLoadManagements } from '../../workouts/workoutsSelectors'
import { ChartPlace } from './ChartPlace'
import styles from './ReadinessTile.module.css'

const ReadinessChart = lazy(() => import('./ReadinessChart'))

/** How ready somebody is to perform, from what they have trained. */
export function ReadinessTile({ userId }: { userId: number }) {
  const dispatch = useAppDispatch()
  const entries = useAppSelector((state) => selectLoadManagements(state, userId))
  const failure = useFailure(ListLoadManagements.pendingId({ userId }))
  const load = () => dispatch(ListLoadManagements({ userId }))
  useOnShow(load, userId)

  if (!entries)
    return (
      <ChartPlace>
        <HXLoadingState failure={failure} onRetry={() => void load()} />
      </ChartPlace>
    )
  return (
    <Suspense fallback={<ChartPlace />}>
      <ReadinessChart
        entries={entries}
        notice={
          entries.length === 0 && (
            <ProfileEmptyState component="readiness" userId={userId} className={styles.empty} />
          )
        }
      />
    </Suspense>
  )
}

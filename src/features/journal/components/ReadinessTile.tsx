import { Suspense } from 'react'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { late } from '../../../lib/late'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { ListLoadManagements } from '../../workouts/workoutsOperations'
import { selectLoadManagements } from '../../workouts/workoutsSelectors'
import { ChartPlace } from './ChartPlace'
import styles from './ReadinessTile.module.css'

const ReadinessChart = late(() => import('./ReadinessChart'))

/** How ready somebody is to perform, from what they have trained. */
export function ReadinessTile({ userId }: { userId: number }) {
  const entries = useAppSelector((state) => selectLoadManagements(state, userId))
  const { failure, reload } = useLoaded(ListLoadManagements, { userId })

  if (!entries)
    return (
      <ChartPlace>
        <HXLoadingState failure={failure} onRetry={reload} />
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

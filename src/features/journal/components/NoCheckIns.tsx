import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useAppDispatch } from '../../../store/hooks'
import { ProfileEmptyState } from '../../profile/components/ProfileEmptyState'
import type { TimeSeriesRange } from '../../workouts/timeSeries'
import { loadCheckIns } from '../journalsOperations'
import type { CheckIns } from '../useCheckIns'
import styles from './NoCheckIns.module.css'

interface NoCheckInsProps {
  checkIns: CheckIns
  range: TimeSeriesRange
  userId: number | undefined
}

/** Stands in a chart that has nothing to show, and says why. */
export function NoCheckIns({ checkIns: { isLoading, failure }, range, userId }: NoCheckInsProps) {
  const dispatch = useAppDispatch()
  if (isLoading) return <HXLoadingIndicator />
  if (failure) return <HXFailedState message={failure} onRetry={() => void dispatch(loadCheckIns(range))} />
  return <ProfileEmptyState component="dailyCheckIn" userId={userId} className={styles.empty} />
}

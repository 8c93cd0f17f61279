import { lazy, Suspense, useState } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { now } from '../../../lib/now'
import { useAppSelector } from '../../../store/hooks'
import { currentRange } from '../../timeSeries/timeSeries'
import { selectUser } from '../../users/usersSelectors'
import styles from './ReadinessTile.module.css'

const WellnessLineChart = lazy(() => import('./WellnessLineChart'))

/** How somebody felt and slept in the last 30 days. Whoever shows it calls `refreshJournal`. */
export function DailyCheckInTile({ userId }: { userId: number }) {
  const [timeRange] = useState(() => currentRange('last30Days'))
  const startDate = useAppSelector((state) => selectUser(state, userId)?.createdAt) ?? now()
  return (
    <Suspense
      fallback={
        <div className={styles.middle}>
          <HXLoadingIndicator />
        </div>
      }
    >
      <WellnessLineChart
        userId={userId}
        startDate={startDate}
        timeSeries="last30Days"
        timeRange={timeRange}
      />
    </Suspense>
  )
}

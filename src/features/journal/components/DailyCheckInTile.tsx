import { lazy, Suspense, useState } from 'react'
import { now } from '../../../lib/now'
import { useAppSelector } from '../../../store/hooks'
import { currentRange } from '../../timeSeries/timeSeries'
import { selectUser } from '../../users/usersSelectors'
import { ChartPlace } from './ChartPlace'

const WellnessLineChart = lazy(() => import('./WellnessLineChart'))

/** How somebody felt and slept in the last 30 days. Whoever shows it calls `refreshJournal`. */
export function DailyCheckInTile({ userId }: { userId: number }) {
  const [timeRange] = useState(() => currentRange('last30Days'))
  const startDate = useAppSelector((state) => selectUser(state, userId)?.createdAt) || now()
  return (
    <Suspense fallback={<ChartPlace hasRatings />}>
      <WellnessLineChart
        userId={userId}
        startDate={startDate}
        timeSeries="last30Days"
        timeRange={timeRange}
      />
    </Suspense>
  )
}

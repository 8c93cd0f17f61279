import { Suspense } from 'react'
import { late } from '../../../lib/late'
import { useAppSelector } from '../../../store/hooks'
import { useCurrentRange } from '../../timeSeries/useCurrentRange'
import { selectUser } from '../../users/usersSelectors'
import { useCheckIns } from '../useCheckIns'
import { ChartPlace } from './ChartPlace'

const WellnessLineChart = late(() => import('./WellnessLineChart'))

/** How somebody felt and slept in the last 30 days. */
export function DailyCheckInTile({ userId }: { userId: number }) {
  const timeRange = useCurrentRange('last30Days')
  // The check-ins load beside the chart's code, not after it.
  useCheckIns({ range: timeRange, userId })
  const startDate = useAppSelector((state) => selectUser(state, userId)?.createdAt) || timeRange.end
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

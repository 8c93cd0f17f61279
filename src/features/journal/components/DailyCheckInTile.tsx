import { lazy, Suspense } from 'react'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { useCurrentRange } from '../../timeSeries/useCurrentRange'
import { selectUser } from '../../users/usersSelectors'
import { ListJournalQuestions, ListJournalResponses } from '../journalsOperations'
import { ChartPlace } from './ChartPlace'

const WellnessLineChart = lazy(() => import('./WellnessLineChart'))

/** How somebody felt and slept in the last 30 days. */
export function DailyCheckInTile({ userId }: { userId: number }) {
  const timeRange = useCurrentRange('last30Days')
  useLoaded(ListJournalQuestions)
  useLoaded(ListJournalResponses, { range: timeRange, userId })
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

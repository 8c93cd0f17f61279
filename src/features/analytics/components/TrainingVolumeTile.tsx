import { useAppSelector } from '../../../store/hooks'
import { selectActiveCampaign } from '../../campaign/campaignSelectors'
import { useCurrentRange } from '../../timeSeries/useCurrentRange'
import { metricTitles, offeredMetrics } from '../metrics'
import { useTraining } from '../useTraining'
import { MetricValueText } from './MetricValueText'
import { MyTrainingBarChart } from './MyTrainingBarChart'
import { SummaryStatsBar } from './SummaryStatsBar'

interface TrainingVolumeTileProps {
  userId: number
  /** Shows what was earned in place of how long it took. */
  showPoints?: boolean | undefined
}

/** What somebody trained in the last 30 days. */
export default function TrainingVolumeTile({ userId, showPoints }: TrainingVolumeTileProps) {
  const hasCampaign = useAppSelector((state) => selectActiveCampaign(state) !== undefined)
  const period = { time: 'last30Days', range: useCurrentRange('last30Days'), uid: userId } as const
  const { totals } = useTraining(period)
  const stats = offeredMetrics(hasCampaign).map((metric) => [
    metric === 'time' ? 'Time' : metricTitles[metric],
    totals?.[metric] ? <MetricValueText key={metric} metric={metric} total={totals[metric]} /> : '-',
  ])
  return (
    <>
      <MyTrainingBarChart period={period} metric={showPoints ? 'points' : 'time'} isTile />
      <SummaryStatsBar stats={Object.fromEntries(stats)} />
    </>
  )
}

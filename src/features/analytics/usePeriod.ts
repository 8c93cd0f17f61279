import { useState } from 'react'
import { useAppSelector } from '../../store/hooks'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { useTimeSeries } from '../timeSeries/useTimeSeries'
import { offeredMetrics, type SummaryMetric } from './metrics'
import { periodOf } from './periods'

/** The metric and the period of a page: at first the points of the campaign under way, or the time of the last days. */
export function usePeriod(otherwise: 'last7Days' | 'last30Days') {
  const campaign = useAppSelector(selectActiveCampaign)
  const time = useTimeSeries(campaign ? 'campaign' : otherwise)
  const [metric, setMetric] = useState<SummaryMetric>()
  const metrics = offeredMetrics(campaign !== undefined)
  return {
    time,
    period: periodOf(time.timeSeries, time.timeRange, campaign),
    metrics,
    metric: metric && metrics.includes(metric) ? metric : campaign ? ('points' as const) : ('time' as const),
    setMetric,
  }
}

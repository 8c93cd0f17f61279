import { useState } from 'react'
import { useToday } from '../../lib/useNow'
import { useAppSelector } from '../../store/hooks'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import type { SummariesPeriod } from '../summaries/summaries'
import type { TimeSeriesFilter, TimeSeriesRange } from '../timeSeries/timeSeries'
import { offeredMetrics, type SummaryMetric } from './metrics'
import { freshPeriod, periodOf } from './periods'

/** What a page shows: points of the campaign under way, or the time of the last days, until something else is chosen. */
export function usePeriod(otherwise: 'last7Days' | 'last30Days') {
  const campaign = useAppSelector(selectActiveCampaign)
  const today = useToday()
  const [chosen, setChosen] = useState<SummariesPeriod>()
  const [metric, setMetric] = useState<SummaryMetric>()
  const metrics = offeredMetrics(campaign !== undefined)
  return {
    period: chosen ?? freshPeriod(campaign, otherwise, today),
    setPeriod: (time: TimeSeriesFilter, range: TimeSeriesRange) => setChosen(periodOf(time, range, campaign)),
    metrics,
    metric: metric && metrics.includes(metric) ? metric : campaign ? ('points' as const) : ('time' as const),
    setMetric,
  }
}

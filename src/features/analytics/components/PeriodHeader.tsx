import type { TrainingTotals } from '../../summaries/summaries'
import { TimeSeriesSelector } from '../../timeSeries/components/TimeSeriesSelector'
import type { usePeriod } from '../usePeriod'
import styles from './PeriodHeader.module.css'
import { SummaryMetricTabs } from './SummaryMetricTabs'

interface PeriodHeaderProps {
  shown: ReturnType<typeof usePeriod>
  /** Of the period that is shown; nothing until it was loaded. */
  totals: TrainingTotals | undefined
}

/** The metric and the period that a page shows, and the way to others. */
export const PeriodHeader = ({ shown, totals }: PeriodHeaderProps) => (
  <div className={styles.header}>
    <SummaryMetricTabs
      metrics={shown.metrics}
      totals={totals}
      selectedMetric={shown.metric}
      onMetricTap={shown.setMetric}
    />
    <TimeSeriesSelector {...shown.time} />
  </div>
)

import type { SvgIconComponent } from '@mui/icons-material'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { DistanceIcon, DurationIcon, TrophyFilledIcon, WorkoutIcon } from '../../../design/icons'
import type { TrainingTotals } from '../../summaries/summaries'
import { metricTitles, type SummaryMetric } from '../metrics'
import { FittedValue, MetricValueText } from './MetricValueText'
import styles from './SummaryMetricTabs.module.css'

const icons: Readonly<Record<SummaryMetric, SvgIconComponent>> = {
  distance: DistanceIcon,
  time: DurationIcon,
  workoutsCount: WorkoutIcon,
  points: TrophyFilledIcon,
}

interface SummaryMetricTabsProps {
  metrics: readonly SummaryMetric[]
  /** Nothing until they were loaded. */
  totals: TrainingTotals | undefined
  selectedMetric: SummaryMetric
  onMetricTap: (metric: SummaryMetric) => void
}

/** The totals of a period; each is the way to a chart or a leaderboard of its own. */
export const SummaryMetricTabs = (props: SummaryMetricTabsProps) => (
  <fieldset className={styles.tabs} aria-label="Metric">
    {props.metrics.map((metric) => {
      const Icon = icons[metric]
      return (
        <PlainButton
          key={metric}
          className={styles.tab}
          aria-pressed={metric === props.selectedMetric}
          onClick={() => props.onMetricTap(metric)}
        >
          <span className={styles.icon}>
            <Icon />
          </span>
          <span className={styles.total}>
            <span className={styles.title}>{metricTitles[metric]}</span>
            {props.totals ? (
              <MetricValueText metric={metric} total={props.totals[metric]} />
            ) : (
              <FittedValue value="-" />
            )}
          </span>
        </PlainButton>
      )
    })}
  </fieldset>
)

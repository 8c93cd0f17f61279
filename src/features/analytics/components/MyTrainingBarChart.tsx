import { HXBarChart } from '../../../design/views/HXBarChart'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useWindowSize } from '../../../design/windowSize'
import { addDays } from '../../../lib/dates'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import type { TimeSeriesFilter } from '../../timeSeries/timeSeries'
import { formatLabelDate } from '../../timeSeries/timeSeriesAxis'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { axisName, axisOf, barValue, stepText, valueText } from '../chartScale'
import { metricTitles, type SummaryMetric } from '../metrics'
import { type BarGraphStat, isByWeek } from '../trainingBars'
import { type TrainingPeriod, useTraining } from '../useTraining'
import styles from './MyTrainingBarChart.module.css'

interface MyTrainingBarChartProps {
  period: TrainingPeriod
  metric: SummaryMetric
  /** As high as the tiles of a dashboard. */
  isTile?: boolean
}

/** What somebody trained in a period, a bar for each part of it. */
export function MyTrainingBarChart({ period, metric, isTile }: MyTrainingBarChartProps) {
  const { time, uid } = period
  const sport = useAppSelector(selectGroupSport)
  const isWide = useWindowSize().isBiggerThanMedium
  const { bars, totals, isLoading, failure, reload } = useTraining(period)
  const values = bars.map((bar) => barValue(bar, metric, sport))
  const count = bars.length
  const isEmpty = !totals?.workoutsCount && !(metric === 'points' && totals?.points)
  const today = useToday()
  const dates = ({ date, dateTime }: BarGraphStat) =>
    isByWeek(time) ? `${date} - ${formatLabelDate(time, addDays(dateTime, 6), today)}` : date
  return (
    <HXBarChart
      className={isTile ? styles.chart : styles.lowChart}
      label={`${metricTitles[metric]} by ${partNames[time]}`}
      leftAxisName={axisName(metric, sport)}
      {...(isEmpty ? { maxY: 4, interval: 1 } : axisOf(metric, Math.max(0, ...values)))}
      formatStep={isEmpty ? String : (value) => stepText(metric, value)}
      labelsTop={metric === 'points'}
      barWidth={count >= 12 ? 20 : count >= 9 ? 12 : 32}
      turnsLabels={count >= (isWide ? 13 : 8)}
      bars={bars.map((bar, index) => {
        const value = isEmpty ? 0 : (values[index] ?? 0)
        const text = valueText(bar, metric, sport)
        return {
          label: bar.date,
          value,
          description: `${dates(bar)}: ${text}`,
          hidesLabel: index % 2 === 1 && (time === 'last90Days' || (!isWide && count > 7)),
          tooltip: value > 0 && (
            <>
              <b>Date:</b> {dates(bar)}
              <br />
              <b>{metricTitles[metric]}:</b> {text}
            </>
          ),
        }
      })}
      overlay={
        isEmpty &&
        (failure ? (
          <HXFailedState message={failure} onRetry={reload} />
        ) : isLoading ? (
          <HXLoadingIndicator />
        ) : (
          <ProfileEmptyState component="trainingVolume" userId={uid} className={styles.empty} />
        ))
      }
    />
  )
}

/** The part of each period for which a bar stands. */
const partNames: Readonly<Record<TimeSeriesFilter, string>> = {
  last7Days: 'day',
  last30Days: 'week',
  last90Days: 'week',
  week: 'day',
  month: 'week',
  year: 'month',
  allTime: 'year',
  campaign: 'week',
}

import { useMemo } from 'react'
import { HXPalette } from '../../../design/theme/tokens'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { TrendChart } from '../../../design/views/TrendChart'
import { useWindowSize, WindowSize } from '../../../design/windowSize'
import { addDays } from '../../../lib/dates'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import type { TimeSeriesFilter, TimeSeriesRange } from '../../timeSeries/timeSeries'
import {
  formatLabelDate,
  isAveraged,
  xAxisSpots,
  xValueShouldHaveLabel,
} from '../../timeSeries/timeSeriesAxis'
import { findQuestion } from '../journal'
import { ratingsOf } from '../trends'
import { useCheckIns } from '../useCheckIns'
import { NoCheckIns } from './NoCheckIns'
import styles from './WellnessLineChart.module.css'

const lines = [
  { id: 'mood', name: 'Mood', color: HXPalette.primary.main },
  { id: 'sleep', name: 'Sleep', color: HXPalette.orange.main },
] as const

interface WellnessLineChartProps {
  /** Whose check-ins; without one, everybody's that are loaded. */
  userId?: number | undefined
  /** Begins the axis of "all time" with its year. */
  startDate: number
  timeSeries: TimeSeriesFilter
  timeRange: TimeSeriesRange
}

/** How people felt and slept over a period. */
export default function WellnessLineChart(props: WellnessLineChartProps) {
  const { userId, startDate, timeSeries, timeRange } = props
  const size = useWindowSize()
  const questions = useAppSelector(({ journal }) => journal.questions)
  const { responses, isLoading, failure, reload } = useCheckIns({ range: timeRange, userId })
  const spots = useMemo(
    () => xAxisSpots(timeSeries, startDate, timeRange),
    [timeSeries, startDate, timeRange],
  )
  const trends = useMemo(
    () =>
      lines.flatMap((line) => {
        const question = findQuestion(questions, line.id)
        return question
          ? [{ ...line, trend: ratingsOf(responses, question, spots, timeSeries, timeRange) }]
          : []
      }),
    [questions, responses, spots, timeSeries, timeRange],
  )
  const today = useToday()
  const isAverage = isAveraged(timeSeries)
  const dateText = (index: number) => {
    const date = spots[index] ?? startDate
    const text = formatLabelDate(timeSeries, date, today)
    return timeSeries === 'last90Days'
      ? `${text} - ${formatLabelDate(timeSeries, addDays(date, 6), today)}`
      : text
  }
  const labelOf = (index: number) =>
    xValueShouldHaveLabel(timeSeries, index, size === WindowSize.compact)
      ? formatLabelDate(timeSeries, spots[index] ?? startDate, today)
      : ''
  // Before the questions are there, an empty frame keeps their place.
  const shown =
    trends.length === lines.length ? trends : lines.map((line) => ({ ...line, trend: spots.map(() => null) }))
  if (failure) return <HXFailedState message={failure} onRetry={reload} />
  const isGrowing = isLoading && responses.length > 0
  return (
    <figure className={styles.figure} aria-label="Mood and sleep over time" aria-busy={isGrowing}>
      <TrendChart
        lines={shown}
        height={size.isBiggerThanMedium ? 242 : 186}
        scale={{ min: 1, max: 5, step: 1 }}
        leftAxisName={isAverage ? 'Average Rating' : 'Rating'}
        labelOf={labelOf}
        dateOf={dateText}
        formatValue={(value) => value.toFixed(isAverage ? 1 : 0)}
        showMarks={!isAverage}
        margin={0.05}
        notice={responses.length === 0 && <NoCheckIns isLoading={isLoading} userId={userId} />}
      />
      <ul className={styles.legend}>
        {lines.map(({ id, name, color }) => (
          <li key={id}>
            <span className={styles.square} style={{ background: color }} />
            {name}
          </li>
        ))}
      </ul>
    </figure>
  )
}

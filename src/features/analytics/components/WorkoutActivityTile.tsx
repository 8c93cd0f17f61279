import { format, formatDistance } from 'date-fns'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { fromCalendarDate, isSameOrBetween, isToday } from '../../../lib/dates'
import { dayText, shortMonthDay } from '../../../lib/dateTexts'
import { counted } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import type { SummariesPeriod } from '../../summaries/summaries'
import { activityNames } from '../../workouts/activity'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import { displayTotalDistance, displayTotalTime, type Workout } from '../../workouts/workout'
import type { SummaryMetric } from '../metrics'
import styles from './WorkoutActivityTile.module.css'

interface WorkoutActivityTileProps {
  workout: Workout
  period: SummariesPeriod
  metric: SummaryMetric
  onTap: () => void
}

/** A workout of a period, with what it adds to the chart. */
export const WorkoutActivityTile = ({ workout, period, metric, onTap }: WorkoutActivityTileProps) => (
  <PlainButton className={styles.tile} onClick={onTap}>
    <span className={styles.icon}>
      <WorkoutActivityIcon activity={workout.activity} size={32} />
    </span>
    <span className={styles.workout}>
      <span>{activityNames[workout.activity]}</span>
      <span className={styles.name}>{workout.name}</span>
    </span>
    <span className={styles.figures}>
      <b>{metricOf(workout, metric)}</b>
      <span>{useNow((now) => dateOf(workout, period, now))}</span>
    </span>
  </PlainButton>
)

function metricOf(workout: Workout, metric: SummaryMetric): string {
  if (metric === 'points') return counted(workout.points, 'pt', 'pts')
  return metric === 'distance' ? displayTotalDistance(workout) : displayTotalTime(workout)
}

/** 2 hours ago; Monday; Mar 5; Mar 5, 2026: as much as the period leaves open. The day is that of its bar. */
function dateOf({ timestamp, date }: Workout, { time, range }: SummariesPeriod, at: number): string {
  if (isToday(timestamp, at)) return formatDistance(timestamp, at, { addSuffix: true })
  const day = fromCalendarDate(date)
  switch (time) {
    case 'week':
    case 'last7Days':
      return isSameOrBetween(at, range.start, range.end) ? dayText(day) : shortMonthDay(day)
    case 'last30Days':
    case 'last90Days':
    case 'month':
      return shortMonthDay(day)
    default:
      return format(day, 'MMM d, yyyy')
  }
}

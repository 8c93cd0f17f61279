import { currentRange, type TimeSeriesFilter, type TimeSeriesRange } from '../timeSeries/timeSeries'
import type { WorkoutSummary } from '../workouts/workoutSummary'

/** Names the training of a period, by the selected team or by one person. */
export interface SummariesPeriod {
  readonly time: TimeSeriesFilter
  readonly range: TimeSeriesRange
  /** Without one, everybody's. */
  readonly uid?: number
  /** Whose points are counted; without one, those of the campaign under way. */
  readonly campaignId?: number
  /** Without the last day, to see how places have changed since. */
  readonly dayBefore?: boolean
}

/** Names a period. A campaign goes by its id alone. */
export const summariesKey = ({ time, range, uid, campaignId, dayBefore }: SummariesPeriod): string =>
  [
    time,
    time === 'campaign' ? campaignId : `${range.start}-${range.end}`,
    uid ?? 'all',
    ...(dayBefore ? ['dayBefore'] : []),
  ].join('-')

/** Somebody's training of this week. */
export const weekOf = (uid: number, campaignId: number, today: number): SummariesPeriod => ({
  time: 'week',
  range: currentRange('week', today),
  uid,
  campaignId,
})

export interface TrainingTotals {
  /** In meters. */
  readonly distance: number
  /** In seconds. */
  readonly time: number
  readonly workoutsCount: number
  readonly points: number
}

const nothing: TrainingTotals = { distance: 0, time: 0, workoutsCount: 0, points: 0 }

export const totalsOf = (summaries: readonly WorkoutSummary[]): TrainingTotals =>
  summaries.reduce(
    (totals, { distance, time, count, points }) => ({
      distance: totals.distance + distance,
      time: totals.time + time,
      workoutsCount: totals.workoutsCount + count,
      points: totals.points + points,
    }),
    nothing,
  )

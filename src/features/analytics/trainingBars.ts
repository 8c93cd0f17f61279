import { type TrainingTotals, totalsOf } from '../summaries/summaries'
import type { TimeSeriesFilter, TimeSeriesRange } from '../timeSeries/timeSeries'
import { formatLabelDate, spotOf, xAxisSpots } from '../timeSeries/timeSeriesAxis'
import type { WorkoutSummary } from '../workouts/workoutSummary'

/** Somebody's training in a part of a period. */
export interface BarGraphStat extends TrainingTotals {
  /** The label under the bar. */
  readonly date: string
  /** When the part begins. */
  readonly dateTime: number
}

/** Whether a bar stands for a week. */
export const isByWeek = (filter: TimeSeriesFilter) =>
  filter === 'last30Days' || filter === 'last90Days' || filter === 'month' || filter === 'campaign'

/** The period in days, weeks, months or years, the oldest first. */
export function trainingBars(
  filter: TimeSeriesFilter,
  range: TimeSeriesRange,
  summaries: readonly WorkoutSummary[],
  today: number,
): readonly BarGraphStat[] {
  const starts =
    filter === 'allTime'
      ? yearsOf(summaries)
      : xAxisSpots(isByWeek(filter) ? 'last90Days' : filter, range.start, range)
  const parts = starts.map((): WorkoutSummary[] => [])
  for (const summary of summaries) parts[spotOf(starts, filter, range, summary.date)]?.push(summary)
  return starts.map((start, index) => ({
    date: formatLabelDate(filter, start, today),
    dateTime: start,
    ...totalsOf(parts[index] ?? []),
  }))
}

const fewestYears = 5

/** The years with training, and so many more that there are five. */
function yearsOf(summaries: readonly WorkoutSummary[]): readonly number[] {
  const years = [...new Set(summaries.map(({ date }) => new Date(date).getFullYear()))].sort((a, b) => a - b)
  const last = years.at(-1)
  if (last !== undefined) for (let next = last + 1; years.length < fewestYears; next++) years.push(next)
  return years.map((year) => new Date(year, 0, 1).getTime())
}

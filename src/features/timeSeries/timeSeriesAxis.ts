import { format } from 'date-fns'
import { addDays, calendarDaysBetween, isSameOrAfter, midnight, monday } from '../../lib/dates'
import { compactMonthDay } from '../../lib/dateTexts'
import type { TimeSeriesFilter, TimeSeriesRange } from './timeSeries'

const yearOf = (time: number) => new Date(time).getFullYear()

const steps = (count: number, dateOf: (index: number) => number) =>
  Array.from({ length: Math.max(0, count) }, (_, index) => dateOf(index))

/**
 * The places on the axis of a chart, each by its first day: days; weeks from the first day on; months; or, for all
 * time, the years since `reference`.
 */
export function xAxisSpots(
  filter: TimeSeriesFilter,
  reference: number,
  { start, end }: TimeSeriesRange,
): readonly number[] {
  const days = calendarDaysBetween(start, end) + 1
  switch (filter) {
    case 'last90Days':
      return steps(Math.ceil(days / 7), (index) => midnight(addDays(start, 7 * index)))
    case 'year':
      return steps(12, (month) => new Date(yearOf(start), month, 1).getTime())
    case 'allTime':
      return steps(yearOf(end) - yearOf(reference) + 1, (index) =>
        new Date(yearOf(reference) + index, 0, 1).getTime(),
      )
    default:
      return steps(days, (index) => midnight(addDays(start, index)))
  }
}

/** Whether a place stands for several days. */
export const isAveraged = (filter: TimeSeriesFilter): boolean =>
  filter === 'last90Days' || filter === 'year' || filter === 'allTime'

/** The place on the axis that a time belongs to, or −1. */
export function spotOf(
  spots: readonly number[],
  filter: TimeSeriesFilter,
  { start, end }: TimeSeriesRange,
  time: number,
): number {
  const isInside = filter === 'allTime' || (time >= midnight(start) && calendarDaysBetween(time, end) >= 0)
  return isInside ? spots.findLastIndex((spot) => spot <= time) : -1
}

/** Whether there is room for the label of this place, on a phone or on a wider window. */
export function xValueShouldHaveLabel(filter: TimeSeriesFilter, index: number, isNarrow: boolean): boolean {
  switch (filter) {
    case 'last30Days':
    case 'month':
      return index % 7 === 0
    case 'last90Days':
      return index % 4 === 0
    case 'campaign':
      return index % 6 === 0
    case 'year':
      return !isNarrow || index % 2 === 0
    default:
      return true
  }
}

/** The date under a place, and in its tooltip: 6/3; Mon; Jun; 2024 */
export function formatLabelDate(filter: TimeSeriesFilter, date: number, at: number): string {
  if (filter === 'allTime') return format(date, 'y')
  if (filter === 'year') return format(date, 'MMM')
  const isThisWeek = filter === 'week' && isSameOrAfter(date, monday(at))
  return isThisWeek ? format(date, 'EEE') : compactMonthDay(date)
}

import { format } from 'date-fns'
import { addDays, calendarDaysBetween, endOfDay, midnight, monthEnd, monthStart } from '../../lib/dates'
import { formatDateRange } from '../../lib/dateTexts'
import { currentRange, type TimeSeriesFilter, type TimeSeriesRange } from './timeSeries'

/** The kinds of periods by name, in the order in which they are offered. */
export const timeSeriesLabels: Readonly<Record<TimeSeriesFilter, string>> = {
  last7Days: 'Last 7 Days',
  last30Days: 'Last 30 Days',
  last90Days: 'Last 90 Days',
  week: 'Week',
  month: 'Month',
  year: 'Year',
  allTime: 'All Time',
  campaign: 'Campaign',
}

/** Whether there is a period before and after one of this kind. */
export const canStep = (filter: TimeSeriesFilter): boolean => filter !== 'allTime' && filter !== 'campaign'

/** The period that lies so many after this one, or before it when negative. */
export function stepRange(
  filter: TimeSeriesFilter,
  { start, end }: TimeSeriesRange,
  step: number,
): TimeSeriesRange {
  const date = new Date(start)
  switch (filter) {
    case 'allTime':
    case 'campaign':
      return { start, end }
    case 'month': {
      const month = monthStart(new Date(date.getFullYear(), date.getMonth() + step, 1).getTime())
      return { start: month, end: monthEnd(month) }
    }
    case 'year': {
      const year = date.getFullYear() + step
      return { start: new Date(year, 0, 1).getTime(), end: endOfDay(new Date(year, 11, 31).getTime()) }
    }
    default: {
      const days = step * (calendarDaysBetween(start, end) + 1)
      return { start: midnight(addDays(start, days)), end: endOfDay(addDays(end, days)) }
    }
  }
}

/** A period as a heading: This Week; Jun 9 - 15; June; 2024 */
export const rangeText = (filter: TimeSeriesFilter, { start, end }: TimeSeriesRange, at: number): string =>
  formatDateRange(start, end, at, {
    abbreviateDate: filter !== 'month',
    onlyShowMonth: filter === 'month',
    onlyShowYear: filter === 'year',
  })

/** The dates of the current period of a kind, as the list of kinds shows them. */
export function subtitle(filter: TimeSeriesFilter, at: number): string {
  const { start, end } = currentRange(filter, at)
  return filter === 'year' ? format(start, 'y') : formatDateRange(start, end, at, { abbreviateDate: true })
}

import type { Trend } from '../../design/views/TrendChart'
import { calendarDaysBetween } from '../../lib/dates'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { LoadManagement } from './loadManagement'

/** The top of the readiness chart, in percent. */
export const highestReadiness = 160

/** How ready somebody was on each day, in percent. */
export function readinessOf(entries: readonly LoadManagement[], { start, end }: TimeSeriesRange): Trend {
  const trend = Array.from({ length: calendarDaysBetween(start, end) + 1 }, (): number | null => null)
  for (const { date, readinessPct } of entries.toSorted((one, other) => one.date - other.date)) {
    const day = calendarDaysBetween(start, date)
    if (day in trend) trend[day] = Math.min(Math.max(readinessPct * 100, 0), highestReadiness)
  }
  return trend
}

import { addDays, endOfDay, midnight, monday, monthEnd, monthStart, sunday, yearStart } from '../../lib/dates'

/** A period of time, its first and last instant included. */
export interface TimeSeriesRange {
  readonly start: number
  readonly end: number
}

/** The kinds of periods that charts show, in the order in which they are offered. */
export type TimeSeriesFilter =
  'last7Days' | 'last30Days' | 'last90Days' | 'week' | 'month' | 'year' | 'allTime' | 'campaign'

/** The period of this kind that today belongs to. A campaign's own dates come from the campaign. */
export function currentRange(filter: TimeSeriesFilter, time: number): TimeSeriesRange {
  const end = endOfDay(time)
  const last = (days: number) => ({ start: midnight(addDays(time, 1 - days)), end })
  switch (filter) {
    case 'last7Days':
      return last(7)
    case 'last30Days':
      return last(30)
    case 'last90Days':
      return last(90)
    case 'week':
      return { start: monday(time), end: endOfDay(sunday(time)) }
    case 'month':
      return { start: monthStart(time), end: monthEnd(time) }
    case 'year': {
      const start = yearStart(time)
      return { start, end: endOfDay(new Date(new Date(start).getFullYear(), 11, 31).getTime()) }
    }
    case 'allTime':
      return { start: new Date(2020, 0, 1).getTime(), end }
    case 'campaign':
      return last(1)
  }
}

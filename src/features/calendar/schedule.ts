import { monday, tomorrow } from '../../lib/dates'
import { hasMore } from '../../lib/paginatedItems'
import type { CalendarEntry } from './calendarEntry'

/** A list of events that goes on in both directions from the week of its anchor. */
export interface Schedule {
  readonly anchorDate: number
  /** The events loaded, in no order; also new ones, which may lie beyond the ends. */
  readonly ids: readonly number[]
  /** Nothing until the first pages are there. */
  readonly ends?: ScheduleEnds
}

export type ScheduleDirection = 'previous' | 'forward'
export type ScheduleEnds = Readonly<Record<ScheduleDirection, ScheduleEnd>>

interface ScheduleEnd {
  /** `''` when there are no more. */
  readonly nextPageToken: string
  /** The start of the event that lies furthest away: beyond it there may be others. */
  readonly reach: number
}

/** Where the list ends after these events were loaded in a direction. */
export function scheduleEnd(
  direction: ScheduleDirection,
  anchorDate: number,
  events: readonly CalendarEntry[],
  nextPageToken: string,
): ScheduleEnd {
  const furthest = direction === 'previous' ? Math.min : Math.max
  return { nextPageToken, reach: furthest(monday(anchorDate), ...events.map(({ start }) => start)) }
}

/** Whether all events that begin then are known; on a day in which a page ended others may follow. */
export const isCovered = ({ previous, forward }: ScheduleEnds, time: number): boolean =>
  (!hasMore(previous) || time > previous.reach) && (!hasMore(forward) || time < forward.reach)

/** The days that can be shown: on the earliest one loaded others may have begun. */
export const shownDays = ({ previous, forward }: ScheduleEnds) => ({
  from: hasMore(previous) ? tomorrow(previous.reach) : undefined,
  to: hasMore(forward) ? forward.reach : undefined,
})

/** Whether one end lies at least as far away as another. */
export const reachesAsFar = (
  direction: ScheduleDirection,
  end: ScheduleEnd,
  { reach }: Pick<ScheduleEnd, 'reach'>,
): boolean => !hasMore(end) || (direction === 'previous' ? end.reach <= reach : end.reach >= reach)

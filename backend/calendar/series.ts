import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import type { CalendarEntry } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { refuse } from '../rights'
import { timeAt, wallTimeIn } from './zonedTimes'

/** From when to when, in milliseconds. */
export interface Span {
  readonly start: number
  readonly end: number
}

const minute = 60_000
const day = 24 * 60 * minute
/** Five years of weeks: nobody plans further, and a slip in the year would fill the calendar. */
const longest = 5 * 52

/** The number of the day that the calendar shows there. */
export function dayIn(timezone: string, time: number): number {
  const wall = wallTimeIn(timezone, time)
  return Date.UTC(wall.year, wall.month - 1, wall.day) / day
}

/** The same time of the clock, some days later: the clocks may have changed meanwhile. */
function daysLater(timezone: string, time: number, days: number): number {
  const wall = wallTimeIn(timezone, time)
  const seconds = time - Math.floor(time / minute) * minute
  return timeAt(timezone, { ...wall, day: wall.day + days }) + seconds
}

export const later = (timezone: string, { start, end }: Span, days: number): Span => ({
  start: daysLater(timezone, start, days),
  end: daysLater(timezone, end, days),
})

/** The times of an event that comes every week, up to the day of `until`. */
export function weekly(timezone: string, first: Span, until: number): readonly Span[] {
  const weeks = Math.floor((dayIn(timezone, until) - dayIn(timezone, first.start)) / 7)
  if (weeks < 0) throw refuse('A series can’t end before it begins.', Code.InvalidArgument)
  if (weeks > longest) throw refuse('A series can’t go on for more than five years.', Code.InvalidArgument)
  return Array.from({ length: weeks + 1 }, (_, week) => later(timezone, first, 7 * week))
}

/** When an event is; refuses one without a beginning and an end after it. */
export function spanOf({ start, end }: Pick<CalendarEntry, 'start' | 'end'>): Span {
  if (!start || !end || timestampMs(end) <= timestampMs(start))
    throw refuse('An event ends after it has begun.', Code.InvalidArgument)
  return { start: timestampMs(start), end: timestampMs(end) }
}

export const timesOf = ({ start, end }: Span) => ({
  start: timestampFromMs(start),
  end: timestampFromMs(end),
})

export const startOf = ({ start }: Pick<CalendarEntry, 'start'>): number => (start ? timestampMs(start) : 0)

/** An event, and those of its series that begin after it, earliest first. */
export function following(entries: readonly CalendarEntry[], entry: CalendarEntry): readonly CalendarEntry[] {
  if (entry.parentId === undefined) return [entry]
  return entries
    .filter(({ parentId }) => parentId === entry.parentId)
    .filter((each) => each.id === entry.id || startOf(each) > startOf(entry))
    .sort((one, other) => startOf(one) - startOf(other))
}

export function requireTimezone(name: string) {
  try {
    new Intl.DateTimeFormat('en', { timeZone: name })
  } catch {
    throw refuse('There is no such time zone.', Code.InvalidArgument)
  }
}

import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import type { CalendarEntry } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { type WeeklyEvent, weeksLeft } from '../../src/lib/series'
import { day } from '../../src/lib/spans'
import { isTimezone } from '../../src/lib/zonedTimes'
import { timeOf } from '../dates'
import { refuse } from '../rights'

export const startOf = ({ start }: Pick<CalendarEntry, 'start'>): number => timeOf(start)

/** When an event is, as the rules of series read it. */
export const timesOf = (entry: CalendarEntry): WeeklyEvent => ({
  start: timeOf(entry.start),
  end: timeOf(entry.end),
  until: entry.until && timestampMs(entry.until),
  timezone: entry.timezone ?? 'UTC',
  usual: entry.usualStart && { start: timeOf(entry.usualStart), end: timeOf(entry.usualEnd) },
})

const optional = (time: number | undefined) => (time === undefined ? undefined : timestampFromMs(time))

export const withTimes = (
  entry: CalendarEntry,
  { start, end, until, usual }: WeeklyEvent,
): CalendarEntry => ({
  ...entry,
  start: timestampFromMs(start),
  end: timestampFromMs(end),
  until: optional(until),
  usualStart: optional(usual?.start),
  usualEnd: optional(usual?.end),
})

const longest = 366 * day
/** Five years: nobody plans further, and a slip in the year would fill the calendar. */
const mostWeeks = 5 * 52

const refuseTimes = (message: string) => refuse(message, Code.InvalidArgument)

/** Refuses times at which no event can be. */
export function requireTimes({ start, end, timezone }: WeeklyEvent) {
  requireTimezone(timezone)
  if (end <= start) throw refuseTimes('An event ends after it has begun.')
  if (end - start > longest) throw refuseTimes('An event can’t take longer than a year.')
}

/** Refuses an end that no series can have. */
export function requireEnd(event: WeeklyEvent) {
  requireTimezone(event.timezone)
  const weeks = weeksLeft(event)
  if (weeks < 0) throw refuseTimes('A series can’t end before it begins.')
  if (weeks > mostWeeks) throw refuseTimes('A series can’t go on for more than five years.')
}

export function requireTimezone(name: string) {
  if (!isTimezone(name)) throw refuseTimes('There is no such time zone.')
}

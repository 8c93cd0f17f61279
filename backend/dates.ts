import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import { type CalendarDate, toCalendarDate } from '../src/lib/dates'

const formats = new Map<string, Intl.DateTimeFormat>()

/** The date on a calendar in a time zone; in the back end's own where none is known. */
export function dateIn(timezone: string | undefined, time: number): CalendarDate {
  const format = timezone ? formatOf(timezone) : undefined
  return format?.format(time) ?? toCalendarDate(time)
}

function formatOf(timezone: string): Intl.DateTimeFormat | undefined {
  const known = formats.get(timezone)
  if (known) return known
  try {
    // Swedes write dates as the app keeps them.
    const format = new Intl.DateTimeFormat('sv-SE', { timeZone: timezone })
    formats.set(timezone, format)
    return format
  } catch {
    return undefined
  }
}

/** A moment in milliseconds; the beginning of time for one that isn't given. */
export const timeOf = (time: Timestamp | undefined): number => (time ? timestampMs(time) : 0)

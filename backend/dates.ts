import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import { type Date as DateMessage, DateSchema } from '../protocol/gen/google/type/date_pb'
import type { CalendarDate } from '../src/lib/dates'

const quarterOfAnHour = 15 * 60 * 1000

interface Calendar {
  readonly format: Intl.DateTimeFormat
  /** Dates by quarters of an hour, in which no clock goes past midnight: lists ask for many times of the same days. */
  readonly dates: Map<number, CalendarDate>
}

const calendars = new Map<string, Calendar>()

/** The date on a calendar in a time zone; in the back end's own where none is known. */
export function dateIn(timezone: string | undefined, time: number): CalendarDate {
  const { format, dates } = calendarOf((timezone ?? '').toLowerCase())
  const quarter = Math.floor(time / quarterOfAnHour)
  const known = dates.get(quarter)
  if (known) return known
  const date = format.format(time)
  dates.set(quarter, date)
  return date
}

function calendarOf(timezone: string): Calendar {
  const known = calendars.get(timezone)
  if (known) return known
  try {
    // Swedes write dates as the app keeps them.
    const format = new Intl.DateTimeFormat('sv-SE', { timeZone: timezone || undefined })
    const calendar = { format, dates: new Map<number, CalendarDate>() }
    calendars.set(timezone, calendar)
    return calendar
  } catch {
    // Unknown names aren't kept, for there is no end of them.
    return calendarOf('')
  }
}

/** The last moment that a calendar has. Older stores hold later ones. */
const endOfTime = 8_640_000_000_000_000

/** A moment in milliseconds; the beginning of time for one that isn't given. */
export const timeOf = (time: Timestamp | undefined): number =>
  time ? Math.min(timestampMs(time), endOfTime) : 0

export function dateOf(date: CalendarDate): DateMessage {
  const [year, month, day] = date.split('-').map(Number)
  return create(DateSchema, { year, month, day })
}

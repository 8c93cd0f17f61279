import { type CalendarDate, toCalendarDate } from './dates'

const quarterOfAnHour = 15 * 60 * 1000

interface Calendar {
  readonly format: Intl.DateTimeFormat
  /** Dates by quarters of an hour, in which no clock goes past midnight: lists ask for many times of the same days. */
  readonly dates: Map<number, CalendarDate>
}

const calendars = new Map<string, Calendar>()

/**
 * The day of something that somebody did: the date that the clocks showed where they did it, whoever asks, and wherever.
 * If that place isn't known, it is the date here.
 */
export function dateIn(timezone: string | undefined, time: number): CalendarDate {
  const calendar = timezone && calendarOf(timezone.toLowerCase())
  if (!calendar) return toCalendarDate(time)
  const quarter = Math.floor(time / quarterOfAnHour)
  const known = calendar.dates.get(quarter)
  if (known) return known
  const date = calendar.format.format(time)
  calendar.dates.set(quarter, date)
  return date
}

function calendarOf(timezone: string): Calendar | undefined {
  const known = calendars.get(timezone)
  if (known) return known
  try {
    // Swedes write dates as the app keeps them.
    const calendar = { format: new Intl.DateTimeFormat('sv-SE', { timeZone: timezone }), dates: new Map() }
    calendars.set(timezone, calendar)
    return calendar
  } catch {
    // Unknown names aren't kept, for there is no end of them.
    return undefined
  }
}

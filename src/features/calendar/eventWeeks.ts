import { addDays, inDays, midnight, monday, nextMonday } from '../../lib/dates'
import { type CalendarEntry, compareEntries, isMultiDay } from './calendarEntry'

/** One week of the calendar's list. */
export interface EventsEntry {
  /** The start of its Monday. */
  readonly entryDate: number
  /** Its days with events, earliest first. */
  readonly days: readonly EventsDay[]
}

export interface EventsDay {
  readonly date: number
  /** Events of several days first, the others by their start. */
  readonly events: readonly CalendarEntry[]
}

/** The days on which an event is shown. One that only runs past midnight stays within the week of its start. */
function daysOf(event: CalendarEntry): readonly number[] {
  const first = midnight(event.start)
  // An event that ends at midnight doesn't take the next day.
  const last = Math.max(first, midnight(event.end - 1))
  const end = isMultiDay(event) ? last : Math.min(last, addDays(nextMonday(first), -1))
  return Array.from({ length: inDays(first, end) + 1 }, (_, index) => midnight(addDays(first, index)))
}

const inOrder = (one: CalendarEntry, other: CalendarEntry) =>
  Number(isMultiDay(other)) - Number(isMultiDay(one)) || compareEntries(one, other)

interface ShownDays {
  readonly from?: number | undefined
  readonly to?: number | undefined
}

/** The weeks in which there are events between two days, earliest first. */
export function convertEventsToEntries(
  events: readonly CalendarEntry[],
  { from = Number.NEGATIVE_INFINITY, to = Number.POSITIVE_INFINITY }: ShownDays = {},
): readonly EventsEntry[] {
  const days = new Map<number, CalendarEntry[]>()
  for (const event of events) {
    for (const day of daysOf(event)) {
      if (day < from || day > to) continue
      const others = days.get(day)
      if (others) others.push(event)
      else days.set(day, [event])
    }
  }
  const weeks = new Map<number, EventsDay[]>()
  for (const [date, events] of [...days].sort(([one], [other]) => one - other)) {
    const day = { date, events: events.sort(inOrder) }
    const week = monday(date)
    const others = weeks.get(week)
    if (others) others.push(day)
    else weeks.set(week, [day])
  }
  return [...weeks].map(([entryDate, days]) => ({ entryDate, days }))
}

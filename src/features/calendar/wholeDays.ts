import { endOfDay, fromCalendarDate, toCalendarDate } from '../../lib/dates'
import type { Times } from '../../lib/series'
import { day, hour, second } from '../../lib/spans'
import { clockOf, isTimezone, timeAt } from '../../lib/zonedTimes'
import { type CalendarEntry, takesWholeDays } from './calendarEntry'

// A regatta on January 5 is on January 5 everywhere, though the day begins at another moment in each time zone. Here it
// lasts from midnight to midnight; the gateway has the moments of the place for which it was planned.

/** An event as it shows on this device: of whole days, on the same dates. */
export function onTheseClocks<Event extends Times & Pick<CalendarEntry, 'timezone'>>(event: Event): Event {
  const { start, end, timezone } = event
  // Few take that long, and to read other clocks takes a while.
  if (end - start < 22 * hour || !isTimezone(timezone)) return event
  const [first, last] = [clockOf(timezone, start), clockOf(timezone, end)]
  if (first % day !== 0 || (last + second) % day !== 0) return event
  return { ...event, start: midnightOf(first), end: endOfDay(midnightOf(last)) }
}

const midnightOf = (clock: number) => fromCalendarDate(new Date(clock).toISOString().slice(0, 10))

/** When it is where it was planned. */
export function onClocksOf(timezone: string, { start, end }: Times): Times {
  if (!takesWholeDays({ start, end })) return { start, end }
  const midnightOn = (time: number) => Date.parse(toCalendarDate(time))
  return {
    start: timeAt(timezone, midnightOn(start)),
    end: timeAt(timezone, midnightOn(end) + day - second),
  }
}

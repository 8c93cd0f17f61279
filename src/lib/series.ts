import { day, week } from './spans'
import { clockOf, timeAt } from './zonedTimes'

/** When an event is, in milliseconds, and for how long it comes again every week. */
export interface WeeklyEvent {
  readonly start: number
  readonly end: number
  /**
   * The last day on which it comes again, as a time on it; nothing for a single event. It moves along with its event, so
   * that the two always tell how many follow, also after one was moved by itself.
   */
  readonly until?: number | undefined
  /** The time zone in which the event was planned: it keeps the time that the clocks show there. */
  readonly timezone: string
}

/** How many days after this event its series ends, by the clocks of its zone. */
export const daysLeft = ({ timezone, start, until = start }: WeeklyEvent): number =>
  dayOf(timezone, until) - dayOf(timezone, start)

/** Counted from 1970. */
const dayOf = (timezone: string, time: number) => Math.floor(clockOf(timezone, time) / day)

/** How many weeks it comes again after this event: 0 for the last of its series, and for a single one. */
export const weeksLeft = (event: WeeklyEvent): number => Math.floor(daysLeft(event) / 7)

/** The event in each of its weeks, from this one on. */
export const everyWeek = (event: WeeklyEvent): readonly WeeklyEvent[] =>
  Array.from({ length: weeksLeft(event) + 1 }, (_, weeks) => ({
    ...event,
    start: later(event.timezone, event.start, weeks * week),
    end: later(event.timezone, event.end, weeks * week),
  }))

/** The time so much later by the clocks of a time zone, which may change meanwhile. */
const later = (timezone: string, time: number, by: number) => timeAt(timezone, clockOf(timezone, time) + by)

/**
 * Moves an event as another one of its series was moved: by the same days and hours, whenever it is. It takes as long as
 * that one only if that has changed, too.
 */
export function movedAlong(event: WeeklyEvent, before: WeeklyEvent, after: WeeklyEvent): WeeklyEvent {
  const { timezone, until } = event
  const by = clockOf(timezone, after.start) - clockOf(timezone, before.start)
  const from = clockOf(timezone, event.start)
  const length = lengthOf(before) === lengthOf(after) ? lengthOf(event) : lengthOf(after)
  const days = Math.floor((from + by) / day) - Math.floor(from / day)
  return {
    timezone,
    start: timeAt(timezone, from + by),
    end: timeAt(timezone, from + by + length),
    until: until && later(timezone, until, days * day),
  }
}

/** Whether its series is to end at another time than that to which the end moves along with the event anyway. */
export const hasNewEnd = (before: WeeklyEvent, after: WeeklyEvent): boolean =>
  after.until !== movedAlong(before, before, after).until

const lengthOf = ({ timezone, start, end }: WeeklyEvent) => clockOf(timezone, end) - clockOf(timezone, start)

/** When an event comes for the last time, after the end of its series was moved from one day to another. */
export const untilAlong = ({ timezone, until }: WeeklyEvent, before: number, after: number) =>
  until && later(timezone, until, clockOf(timezone, after) - clockOf(timezone, before))

/** The end of the day that the clocks of a time zone show at a moment. */
export const endOfDayIn = (timezone: string, time: number): number =>
  timeAt(timezone, (dayOf(timezone, time) + 1) * day - 1000)

/** The end of the day of an event: until then a series goes on that ends with it. */
export const endOfItsDay = ({ timezone, start }: WeeklyEvent): number => endOfDayIn(timezone, start)

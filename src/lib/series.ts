import { day, week } from './spans'
import { clockOf, timeAt } from './zonedTimes'

export interface Times {
  readonly start: number
  readonly end: number
}

/**
 * When an event is, in milliseconds, and for how long it comes again every week.
 *
 * How a change of one event reaches others of its series:
 * - What was changed of it is changed of them, too, and nothing else; of its time the day, the hour or the length.
 * - With a new time, one that was moved by itself gives them all in which it differs from the usual one: that is what its
 *   form shows.
 * - Other exceptions, which were moved by themselves, are moved by as much as this event, and stay exceptions. But if it is
 *   an exception itself, they become regular again: how far two exceptions lie apart says nothing.
 * - Weeks that are added come at the usual time, also when a moved one is prolonged.
 */
export interface WeeklyEvent extends Times {
  /**
   * The last day on which it comes again, as a time on it; nothing for a single event. It moves along with its event, so
   * that the two always tell how many follow, also after one was moved by itself.
   */
  readonly until?: number | undefined
  /** When it would be, had it not been moved by itself. */
  readonly usual?: Times | undefined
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
  Array.from({ length: weeksLeft(event) + 1 }, (_, weeks) => ({ ...event, ...inWeeks(event, weeks) }))

/** The time so much later by the clocks of a time zone, which may change meanwhile. */
const later = (timezone: string, time: number, by: number) => timeAt(timezone, clockOf(timezone, time) + by)

const inWeeks = ({ timezone, start, end }: WeeklyEvent, weeks: number): Times => ({
  start: later(timezone, start, weeks * week),
  end: later(timezone, end, weeks * week),
})

/** The event at another time, as one of its series. The end of that moves along, by as many days. */
export function movedTo({ timezone, until, ...event }: WeeklyEvent, { start, end }: Times): WeeklyEvent {
  const days = dayOf(timezone, start) - dayOf(timezone, event.start)
  return { timezone, start, end, until: until && later(timezone, until, days * day) }
}

/** The event as it comes every week. */
export const atUsualTime = (event: WeeklyEvent): WeeklyEvent =>
  event.usual ? movedTo(event, event.usual) : event

/**
 * The event at a time of its own, until it is back at the usual one. Past others of its series it counts as one of the
 * week in which it is now, for fewer follow it there.
 */
export function movedAlone(event: WeeklyEvent, times: Times): WeeklyEvent {
  const place = atUsualTime(event)
  const weeks = Math.trunc((dayOf(event.timezone, times.start) - dayOf(event.timezone, place.start)) / 7)
  const usual = inWeeks(place, Math.min(weeks, weeksLeft(place)))
  const isBack = usual.start === times.start && usual.end === times.end
  return { ...movedTo({ ...place, ...usual }, times), usual: isBack ? undefined : usual }
}

/** The event after another one of its series was moved together with it. */
export function movedAlong(event: WeeklyEvent, before: WeeklyEvent, after: WeeklyEvent): WeeklyEvent {
  const { timezone } = event
  const usual = changedWith(atUsualTime(event), before, after)
  if (!event.usual || before.usual) return movedTo(event, usual)
  const start = later(timezone, event.start, clockOf(timezone, after.start) - clockOf(timezone, before.start))
  const length = lengthOf(before) === lengthOf(after) ? lengthOf(event) : lengthOf(after)
  return movedAlone({ ...event, usual }, { start, end: later(timezone, start, length) })
}

/** When one of a series comes after a change of another: on its day, at its hour and for as long, as far as that is new. */
function changedWith(event: WeeklyEvent, before: WeeklyEvent, after: WeeklyEvent): Times {
  const { timezone } = event
  const weeks = weeksBetween(before, event)
  const own = partsOf(event)
  const old = partsOf({ timezone, ...inWeeks(atUsualTime(before), weeks) })
  const changed = partsOf({ timezone, ...inWeeks(after, weeks) })
  const part = (name: keyof typeof own) => (changed[name] === old[name] ? own : changed)[name]
  const start = part('date') * day + part('hour')
  return { start: timeAt(timezone, start), end: timeAt(timezone, start + part('length')) }
}

const partsOf = (event: WeeklyEvent) => ({
  date: dayOf(event.timezone, event.start),
  hour: clockOf(event.timezone, event.start) % day,
  length: lengthOf(event),
})

/** When one of a series would be in the week of another one. */
export const inWeekOf = (event: WeeklyEvent, other: WeeklyEvent): Times =>
  inWeeks(event, weeksBetween(event, other))

/** Each event tells how many weeks follow it, wherever it was moved. */
const weeksBetween = (event: WeeklyEvent, other: WeeklyEvent) =>
  Math.round((daysLeft(event) - daysLeft(other)) / 7)

/** Whether its series is to end at another time than that to which the end moves along with the event anyway. */
export const hasNewEnd = (before: WeeklyEvent, after: WeeklyEvent): boolean =>
  after.until !== movedTo(before, after).until

const lengthOf = ({ timezone, start, end }: WeeklyEvent) => clockOf(timezone, end) - clockOf(timezone, start)

/** When an event comes for the last time, after the end of its series was moved from one day to another. */
export const untilAlong = ({ timezone, until }: WeeklyEvent, before: number, after: number) =>
  until && later(timezone, until, clockOf(timezone, after) - clockOf(timezone, before))

/** The end of the day that the clocks of a time zone show at a moment. */
export const endOfDayIn = (timezone: string, time: number): number =>
  timeAt(timezone, (dayOf(timezone, time) + 1) * day - 1000)

/** The end of the day of an event: until then a series goes on that ends with it. */
export const endOfItsDay = ({ timezone, start }: WeeklyEvent): number => endOfDayIn(timezone, start)

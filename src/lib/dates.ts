// Date-times are milliseconds since the epoch, read in the device's time zone. Days, weeks and months are
// counted on the calendar, because a day with a clock change has 23 or 25 hours.
import {
  addDays as addCalendarDays,
  differenceInCalendarDays,
  differenceInDays,
  format,
  isSameDay,
  isSameYear,
  startOfDay,
  startOfMonth,
  startOfWeek,
  startOfYear,
} from 'date-fns'
import { hour, second } from './spans'

/** A day without a time or time zone, such as a birthday: `'2027-01-31'`. */
export type CalendarDate = string

export const toCalendarDate = (time: number): CalendarDate => format(time, 'yyyy-MM-dd')

/** The start of that day on this device. */
export const fromCalendarDate = (date: CalendarDate): number => new Date(`${date}T00:00`).getTime()

/** The same time of day, a number of days later (or earlier, when negative). */
export const addDays = (time: number, days: number): number => addCalendarDays(time, days).getTime()
export const addOneHour = (time: number): number => time + hour

export const midnight = (time: number): number => startOfDay(time).getTime()
export const tomorrow = (time: number): number => midnight(addDays(midnight(time), 1))
export const yesterday = (time: number): number => midnight(addDays(midnight(time), -1))
/** The last whole second of the day. */
export const endOfDay = (time: number): number => tomorrow(time) - second

/** The start of the week. */
export const monday = (time: number): number => startOfWeek(time, { weekStartsOn: 1 }).getTime()
export const nextMonday = (time: number): number => midnight(addDays(monday(time), 7))
/** The start of the last day of the week. */
export const sunday = (time: number): number => midnight(addDays(monday(time), 6))

export const monthStart = (time: number): number => startOfMonth(time).getTime()
/** The last whole second of the month. */
export function monthEnd(time: number): number {
  const date = new Date(time)
  return new Date(date.getFullYear(), date.getMonth() + 1, 1).getTime() - second
}
export const yearStart = (time: number): number => startOfYear(time).getTime()

/** 11:00 for 10:15 and for 10:00; after 23:00 the start of the next day. */
export function nextRoundHour(time: number): number {
  const date = new Date(time)
  return date.setHours(date.getHours() + 1, 0, 0, 0)
}

/** The day of one date-time with the time of day of another. */
export function copyTime(day: number, time: number): number {
  const clock = new Date(time)
  return new Date(day).setHours(
    clock.getHours(),
    clock.getMinutes(),
    clock.getSeconds(),
    clock.getMilliseconds(),
  )
}

export const isSameDayAs = (time: number, other: number): boolean => isSameDay(time, other)
/** Comparisons of days, whatever the time of day. */
export const isSameOrAfter = (time: number, other: number): boolean => midnight(time) >= midnight(other)
const isSameOrBefore = (time: number, other: number): boolean => midnight(time) <= midnight(other)
export const isSameOrBetween = (time: number, start: number, end: number): boolean =>
  isSameOrAfter(time, start) && isSameOrBefore(time, end)

/** Comparisons with the day of `at`. A view gives the time of `useNow` or `useToday`, and stays true when the day turns. */
export const isToday = (time: number, at: number): boolean => isSameDay(time, at)
export const isTomorrow = (time: number, at: number): boolean => isSameDay(time, tomorrow(at))
export const isYesterday = (time: number, at: number): boolean => isSameDay(time, yesterday(at))
export const isThisWeek = (time: number, at: number): boolean => monday(time) === monday(at)
export const isThisYear = (time: number, at: number): boolean => isSameYear(time, at)

/** How many days the calendar moves on from one date-time to the other; negative when it moves back. */
export const calendarDaysBetween = (start: number, end: number): number =>
  differenceInCalendarDays(end, start)

/** Full days from one date-time to the other: up to the same time of day. */
export const inDays = (start: number, end: number): number => differenceInDays(end, start)
/** Full weeks, rounded down: −1 when `end` is a day before `start`. */
export const inWeeks = (start: number, end: number): number => Math.floor(inDays(start, end) / 7)

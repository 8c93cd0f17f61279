import { format } from 'date-fns'
import {
  addDays,
  type CalendarDate,
  calendarDaysBetween,
  inDays,
  isThisWeek,
  isThisYear,
  isToday,
  isTomorrow,
  isYesterday,
  monday,
} from './dates'
import { minute } from './spans'
import { counted } from './texts'

/** 3:05 PM */
export const timeText = (time: number): string => format(time, 'h:mm a')
/** Monday */
export const dayText = (time: number): string => format(time, 'EEEE')
/** Mar 5 */
export const shortMonthDay = (time: number): string => format(time, 'MMM d')
/** March 5 */
export const longMonthDay = (time: number): string => format(time, 'MMMM d')
/** 3/5/27 */
export const monthDayYear = (time: number): string => format(time, 'M/d/yy')

/** Whether somebody writes the day before the month. */
export const isBritish = () => globalThis.navigator?.language === 'en-GB'

/** 12/31/1999, or 31/12/1999 for the British; empty without a date. */
export function compactDate(date: CalendarDate | undefined): string {
  const [year, month, day] = date?.split('-') ?? []
  if (!year) return ''
  return (isBritish() ? [day, month, year] : [month, day, year]).join('/')
}

/** 3/5, or 05/03 for the British, where there is room for no more. */
export const compactMonthDay = (time: number): string => format(time, isBritish() ? 'dd/MM' : 'M/d')

const shortMonthDayOfYear = (time: number) => format(time, 'MMM d, yyyy')

/** Today; Yesterday at 3:05 PM; Monday; Mar 5; March 5, 2023 at 3:05 PM. In a view, `at` comes from `useNow`. */
export function formatDate(
  time: number,
  at: number,
  { appendTime = false, timeForToday = false }: { appendTime?: boolean; timeForToday?: boolean } = {},
): string {
  if (timeForToday && isToday(time, at)) return timeText(time)
  const day = dateText(time, at, appendTime)
  return appendTime ? `${day} at ${timeText(time)}` : day
}

function dateText(time: number, at: number, longMonth: boolean): string {
  if (isToday(time, at)) return 'Today'
  if (isYesterday(time, at)) return 'Yesterday'
  if (isTomorrow(time, at)) return 'Tomorrow'
  if (isThisWeek(time, at)) return dayText(time)
  if (isThisYear(time, at)) return shortMonthDay(time)
  return longMonth ? format(time, 'MMMM d, yyyy') : shortMonthDayOfYear(time)
}

/** Today, Mar 5; Monday, Mar 5; Monday, Mar 5, 2023 */
export function formatCalendarDate(
  time: number,
  at: number,
  { abbreviateDate = true }: { abbreviateDate?: boolean } = {},
): string {
  const monthDay = abbreviateDate ? shortMonthDay(time) : longMonthDay(time)
  if (isToday(time, at)) return `Today, ${monthDay}`
  if (isYesterday(time, at)) return `Yesterday, ${monthDay}`
  if (isTomorrow(time, at)) return `Tomorrow, ${monthDay}`
  return `${dayText(time)}, ${isThisYear(time, at) ? monthDay : shortMonthDayOfYear(time)}`
}

/** This Week; March 3 - 9; March 30 - April 5; Dec 30, 2024 - Jan 5, 2025; or only the start's month or year */
export function formatDateRange(
  start: number,
  end: number,
  at: number,
  {
    abbreviateDate = false,
    onlyShowMonth = false,
    onlyShowYear = false,
  }: { abbreviateDate?: boolean; onlyShowMonth?: boolean; onlyShowYear?: boolean } = {},
): string {
  const withinThisYear = isThisYear(start, at) && isThisYear(end, at)
  if (onlyShowMonth) {
    const month = abbreviateDate ? 'MMM' : 'MMMM'
    return format(start, withinThisYear ? month : `${month} yyyy`)
  }
  if (onlyShowYear) return format(start, 'yyyy')

  const isWholeWeek = start === monday(start) && calendarDaysBetween(start, end) === 6
  const week = isWholeWeek && weekNames.get(calendarDaysBetween(monday(at), start))
  if (week) return week

  if (!withinThisYear) return `${shortMonthDayOfYear(start)} - ${shortMonthDayOfYear(end)}`
  const monthDay = abbreviateDate ? shortMonthDay : longMonthDay
  const sameMonth = format(start, 'M') === format(end, 'M')
  return `${monthDay(start)} - ${sameMonth ? format(end, 'd') : monthDay(end)}`
}

/** By the days from this week's Monday to the week's own. */
const weekNames = new Map([
  [-7, 'Last Week'],
  [0, 'This Week'],
  [7, 'Next Week'],
])

/** How long ago: now, 5m, 3h, 2d, 1w, 4m (months) or 2y */
export function relativeDateAbbr(time: number, at: number): string {
  const days = inDays(time, at)
  if (days >= 365) return `${Math.floor(days / 365)}y`
  if (days >= 30) return `${Math.floor(days / 30)}m`
  if (days >= 7) return `${Math.floor(days / 7)}w`
  if (days >= 1) return `${days}d`
  const minutes = Math.floor((at - time) / minute)
  if (minutes >= 60) return `${Math.floor(minutes / 60)}h`
  return minutes < 1 ? 'now' : `${minutes}m`
}

/** The heading under which a list of past things shows this one. */
export function getDateName(time: number, at: number): string {
  const daysAgo = calendarDaysBetween(time, at)
  if (daysAgo === 0) return 'Today'
  if (daysAgo <= 7) return 'This Week'
  return daysAgo <= 30 ? 'This Month' : 'Older'
}

/** 3 days left; 1 hour left; 45 seconds left; 0 seconds left once the time has passed */
export function calculateTimeLeft(until: number, at: number): string {
  const seconds = Math.max(0, Math.floor((until - at) / 1000))
  const minutes = Math.ceil(seconds / 60)
  const hours = Math.ceil(seconds / 3600)
  if (hours >= 24) return timeLeft(startedDays(at, at + seconds * 1000), 'day')
  if (minutes >= 60) return timeLeft(hours, 'hour')
  return seconds >= 60 ? timeLeft(minutes, 'minute') : timeLeft(seconds, 'second')
}

const timeLeft = (count: number, unit: string) => `${counted(count, unit, `${unit}s`)} left`

/** Days between two times, a begun one counted as a whole. */
function startedDays(start: number, end: number): number {
  const full = inDays(start, end)
  return addDays(start, full) < end ? full + 1 : full
}

import { format } from 'date-fns'
import { calendarDaysBetween, isThisYear, monday, sunday } from '../../lib/dates'
import { shortMonthDay } from '../../lib/dateTexts'

const names = new Map([
  [-7, 'Last Week'],
  [0, 'This Week'],
  [7, 'Next Week'],
])

/** This Week, Mar 3 - 9; Mar 31 - Apr 6; Dec 29, 2025 - Jan 4, 2026 */
export function weekTitle(start: number, at: number): string {
  const end = sunday(start)
  const isOneMonth = format(start, 'M') === format(end, 'M')
  const range = `${shortMonthDay(start)} - ${isOneMonth ? format(end, 'd') : shortMonthDay(end)}`
  const name = names.get(calendarDaysBetween(monday(at), start))
  if (name) return `${name}, ${range}`
  if (isThisYear(start, at) && isThisYear(end, at)) return range
  return `${format(start, 'MMM d, yyyy')} - ${format(end, 'MMM d, yyyy')}`
}

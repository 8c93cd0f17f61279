import { addDays, type CalendarDate, fromCalendarDate, toCalendarDate } from './dates'

/** Days in a row on which somebody was active, the first and the last included. */
export interface StreakData {
  readonly start: CalendarDate
  readonly end: CalendarDate
  readonly count: number
}

export const daysLater = (date: CalendarDate, days: number): CalendarDate =>
  toCalendarDate(addDays(fromCalendarDate(date), days))

export const didCompleteOn = ({ start, end }: StreakData, date: CalendarDate): boolean =>
  start <= date && date <= end

/** The streaks with one more active day, the newest first. It can close the gap between two of them. */
export function addDate(streaks: readonly StreakData[], date: CalendarDate): readonly StreakData[] {
  if (streaks.some((streak) => didCompleteOn(streak, date))) return streaks
  const before = streaks.find(({ end }) => end === daysLater(date, -1))
  const after = streaks.find(({ start }) => start === daysLater(date, 1))
  const joined: StreakData = {
    start: before?.start ?? date,
    end: after?.end ?? date,
    count: (before?.count ?? 0) + 1 + (after?.count ?? 0),
  }
  const others = streaks.filter((streak) => streak !== before && streak !== after)
  return [joined, ...others].sort((one, other) => (one.end < other.end ? 1 : -1))
}

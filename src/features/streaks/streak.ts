import { addDays, type CalendarDate, fromCalendarDate, monday, toCalendarDate } from '../../lib/dates'

/** Days in a row on which somebody was active, the first and the last included. */
export interface StreakData {
  readonly start: CalendarDate
  readonly end: CalendarDate
  readonly count: number
}

const daysLater = (date: CalendarDate, days: number): CalendarDate =>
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

/** `none` is a day that may still become one. */
export type StreakDayStatus = 'completed' | 'none' | 'nonCompleted'

export interface StreakDay {
  readonly date: CalendarDate
  readonly status: StreakDayStatus
}

/** What is shown of somebody's streaks today. */
export interface StreaksViewModel {
  /** The days of the current streak: one that has lasted until yesterday can still go on. */
  readonly currentCount: number
  readonly didStreakToday: boolean
  /** The days of the longest streak. */
  readonly maxCount: number
  /** A week, the first day first. */
  readonly streaksToDisplay: readonly StreakDay[]
}

export interface Week {
  /** Otherwise the week is chosen so that it shows the current streak. */
  readonly startOnMonday: boolean
}

export function viewStreaks(
  streaks: readonly StreakData[],
  { startOnMonday }: Week,
  at: number,
): StreaksViewModel {
  const today = toCalendarDate(at)
  const [latest] = streaks
  const current = latest && latest.end >= daysLater(today, -1) ? latest : undefined
  const currentCount = current?.count ?? 0

  function firstDay(): CalendarDate {
    if (latest && startOnMonday) return toCalendarDate(monday(at))
    return currentCount > 7 ? daysLater(today, -4) : (current?.start ?? today)
  }
  function statusOf(date: CalendarDate): StreakDayStatus {
    if (date <= today && streaks.some((streak) => didCompleteOn(streak, date))) return 'completed'
    return date < today ? 'nonCompleted' : 'none'
  }
  const first = firstDay()
  return {
    currentCount,
    didStreakToday: latest !== undefined && didCompleteOn(latest, today),
    maxCount: Math.max(0, ...streaks.map(({ count }) => count)),
    streaksToDisplay: Array.from({ length: 7 }, (_, index) => {
      const date = daysLater(first, index)
      return { date, status: statusOf(date) }
    }),
  }
}

export const isPerfectWeek = ({ streaksToDisplay }: StreaksViewModel): boolean =>
  streaksToDisplay.every(({ status }) => status === 'completed')

import { type CalendarDate, monday, toCalendarDate } from '../../lib/dates'
import { daysLater, didCompleteOn, type StreakData } from '../../lib/streaks'

/** `none` is a day that may still become one. */
export type StreakDayStatus = 'completed' | 'none' | 'nonCompleted'

export interface StreakDay {
  readonly date: CalendarDate
  readonly status: StreakDayStatus
}

/** Somebody's streaks, as they are shown today. */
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

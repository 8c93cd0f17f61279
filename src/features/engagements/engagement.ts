import {
  addDays,
  type CalendarDate,
  calendarDaysBetween,
  endOfDay,
  fromCalendarDate,
  midnight,
} from '../../lib/dates'
import type { MembershipRole } from '../memberships/membership'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'

/** A way of taking part that is counted, or all together. */
export type EngagementType =
  | 'all'
  | 'announcement'
  | 'group'
  | 'availability'
  | 'scheduleEvent'
  | 'workoutSpec'
  | 'chat'
  | 'video'
  | 'message'
  | 'workoutShare'
  | 'workout'
  | 'like'
  | 'integration'
  | 'mention'
  | 'wellness'
  | 'note'
  | 'squad'
  | 'aiCalendarSchedule'
  | 'saveLineup'
  | 'comment'

/** How much a member did in the app in one week. */
export interface EngagementSummary {
  readonly uid?: number
  readonly firstName?: string
  readonly lastName?: string
  readonly userImage?: string
  readonly userRole?: MembershipRole
  readonly groupId: number
  /** A day of the week that it counts. */
  readonly weekCreatedAt: CalendarDate
  readonly engagementType: EngagementType
  readonly engagementCount: number
}

/** Names a list: somebody's engagement in a team over some weeks. */
export interface EngagementsList {
  readonly groupId: number
  readonly userId: number
  readonly timeRange: TimeSeriesRange
}

export const engagementsKey = ({ groupId, userId, timeRange: { start, end } }: EngagementsList): string =>
  [groupId, userId, start, end].join('-')

const weeksShown = 12

/** The last twelve weeks before the current one. They end with a Sunday, and the last one is a day shorter. */
export function engagementRange(at: number): TimeSeriesRange {
  const today = midnight(at)
  const sunday = addDays(today, -(new Date(today).getDay() || 7))
  return { start: midnight(addDays(sunday, 2 - 7 * weeksShown)), end: endOfDay(sunday) }
}

/** The first days of the weeks, as the chart places them. */
export const weeksOf = ({ start }: TimeSeriesRange): readonly number[] =>
  Array.from({ length: weeksShown }, (_, week) => midnight(addDays(start, 7 * week)))

/** The count of each of the weeks; null for those without one. */
export function countsByWeek(
  { start, end }: TimeSeriesRange,
  summaries: readonly EngagementSummary[],
): readonly (number | null)[] {
  const counts = new Array<number | null>(weeksShown).fill(null)
  for (const { weekCreatedAt, engagementCount } of summaries) {
    const day = fromCalendarDate(weekCreatedAt)
    if (day >= start && day < end) counts[Math.floor(calendarDaysBetween(start, day) / 7)] = engagementCount
  }
  return counts
}

/** The top of the chart, which five steps lead to. */
export const topOf = (summaries: readonly EngagementSummary[]): number =>
  4 * Math.ceil(Math.max(0, ...summaries.map(({ engagementCount }) => engagementCount)) / 4) || 5

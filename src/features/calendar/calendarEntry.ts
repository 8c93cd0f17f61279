import { endOfDay, inDays, midnight } from '../../lib/dates'
import type { Times } from '../../lib/series'

/** One event of a team's calendar: a practice, a race, a meeting. */
export interface CalendarEntry {
  readonly id: number
  /** The series that it belongs to; nothing for a single event. */
  readonly parentId?: number
  readonly title: string
  readonly start: number
  readonly end: number
  /** The end of the last day of its series. */
  readonly until?: number
  /** When its series would have it, if it was moved away from there. */
  readonly usual?: Times
  /** The zone in which it was planned. */
  readonly timezone: string
  readonly location?: string
  /** Stored and given back as it came. */
  readonly zoom?: number
  /** The workout that is planned for it. */
  readonly workoutSpecId?: number
  readonly groupId: number
  readonly uid: number
  /** May mention people of `mentions`. */
  readonly notes?: string
  /** The addresses of its photos. */
  readonly media: readonly string[]
  readonly mentions: readonly number[]
  readonly createdAt: number
  readonly updatedAt: number
}

/** What people write about an event, beside its title. Each is loaded, edited, compared and saved as it stands. */
export const eventTexts = ['location', 'notes'] as const
export type EventTexts = Pick<CalendarEntry, (typeof eventTexts)[number]>

/** How far a change or an RSVP reaches within a series. */
export type RecurringOption = 'current' | 'currentAndFollowing'

/** Which way the calendar is read on; `month` gives a whole month at once. */
export type CalendarEventsFetchDirection = 'previous' | 'forward' | 'month'

export const hasStarted = ({ start }: Pick<CalendarEntry, 'start'>, at: number): boolean => start < at
export const hasEnded = ({ end }: Pick<CalendarEntry, 'end'>, at: number): boolean => end < at

/** Whether it lasts a whole day or more: from one day to the same time of the next, or longer. */
export const isMultiDay = ({ start, end }: Times): boolean => Math.abs(inDays(start, end)) >= 1

/** Whether it takes whole days, one or several: from midnight to a day's last second. */
export const takesWholeDays = ({ start, end }: Times): boolean =>
  start === midnight(start) && end === endOfDay(end)

/** By their start. */
export const compareEntries = (one: CalendarEntry, other: CalendarEntry): number => one.start - other.start

/** Whose names and pictures are shown with it. */
export const peopleOf = ({ uid, mentions }: CalendarEntry): readonly number[] => [uid, ...mentions]

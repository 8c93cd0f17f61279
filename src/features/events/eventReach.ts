import { hasNewEnd, weeksLeft } from '../../lib/series'
import type { CalendarEntry, RecurringOption } from '../calendar/calendarEntry'
import { type CalendarEntryInfo, newEntry } from '../calendar/calendarEntryInfo'

/** A question to the user: how far in its series a change of an event is meant to reach. */
export interface ReachQuestion {
  readonly title: 'Attach Workout to' | 'Edit Repeating Events'
  readonly options: readonly RecurringOption[]
  /** The series is to end with this event, so that those that follow would be deleted. */
  readonly isEnding: boolean
}

const either = ['current', 'currentAndFollowing'] as const

/** Whether events of its series follow this one. */
export const isFollowed = (entry: CalendarEntry): boolean =>
  entry.parentId !== undefined && weeksLeft(entry) > 0

/** How far it reaches to save an event as a form has it, or what to ask first. */
export function reachOf(
  info: CalendarEntryInfo,
  stored: CalendarEntry | undefined,
  hasWorkout: boolean,
): RecurringOption | ReachQuestion {
  if (info.id === newEntry || !stored) {
    const isSeries = info.until !== undefined && weeksLeft(info) > 0
    return isSeries && hasWorkout
      ? { title: 'Attach Workout to', options: either, isEnding: false }
      : 'currentAndFollowing'
  }
  const isEnding = info.until === undefined
  const isProlonged = !isEnding && hasNewEnd(stored, info)
  const isLast = weeksLeft(info) === 0
  if (!isFollowed(stored) || (isProlonged && isLast)) return isProlonged ? 'currentAndFollowing' : 'current'
  // The end of a series is that of all its events.
  const options = isProlonged ? (['currentAndFollowing'] as const) : either
  return { title: 'Edit Repeating Events', options, isEnding }
}

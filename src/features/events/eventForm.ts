import type { Complete } from '../../lib/complete'
import {
  addDays,
  addOneHour,
  calendarDaysBetween,
  copyTime,
  endOfDay,
  isSameDayAs,
  isSameOrAfter,
  isThisYear,
  midnight,
  nextRoundHour,
  yesterday,
} from '../../lib/dates'
import { dayText, longMonthDay } from '../../lib/dateTexts'
import { now } from '../../lib/now'
import { pick } from '../../lib/pick'
import { daysLeft, endOfItsDay, movedTo, type Times, weeksLeft } from '../../lib/series'
import { hour } from '../../lib/spans'
import { counted, isNullOrEmpty } from '../../lib/texts'
import { sqlTimezone } from '../../lib/timezone'
import { type CalendarEntry, eventTexts, takesWholeDays } from '../calendar/calendarEntry'
import { type CalendarEntryInfo, newEntry } from '../calendar/calendarEntryInfo'
import { activities, type WorkoutActivity } from '../workouts/activity'

/** An event while its form is open. Its times follow each other: every change here gives a whole new form. */
export interface EventForm extends CalendarEntryInfo {
  /** Whether it takes whole days. Its times of day are kept meanwhile, and left out when it is saved. */
  readonly isWholeDays: boolean
  /** Of a stored event: its own time, and that of its series if it was moved away from there. */
  readonly stored?: Times & { readonly usual?: Times }
}

export const isNew = ({ id }: Pick<CalendarEntryInfo, 'id'>): boolean => id === newEntry

/** A new event of one hour, which begins with the next full one on the given day. */
export function newEvent(groupId: number, day = now()): EventForm {
  const start = nextRoundHour(copyTime(day, now()))
  return {
    id: newEntry,
    groupId,
    title: '',
    start,
    end: addOneHour(start),
    timezone: sqlTimezone(),
    media: [],
    mentions: [],
    isWholeDays: false,
  }
}

/** A stored event; `media` has its photos as they stand among the app's files. */
export function eventFrom(entry: CalendarEntry, media: readonly string[]): Complete<EventForm> {
  const { id, groupId, title, start, end, until, timezone, mentions } = entry
  const isWholeDays = takesWholeDays(entry)
  const texts = pick(entry, eventTexts)
  const stored = { start, end, usual: entry.usual }
  return { ...texts, id, groupId, title, start, end, until, timezone, media, mentions, isWholeDays, stored }
}

/** The same event once more: by itself, not yet saved, and by the clocks of whoever plans it. */
export const copyOf = (event: EventForm): EventForm => ({
  ...event,
  id: newEntry,
  until: undefined,
  stored: undefined,
  timezone: sqlTimezone(),
})

const midnightToNine = (time: number) =>
  time === midnight(time) ? new Date(time).setHours(9, 0, 0, 0) : time

/** An event of whole days doesn't repeat; one of a single day begins as an hour. */
export function setWholeDays(event: EventForm, isWholeDays: boolean): EventForm {
  if (isWholeDays) return { ...event, isWholeDays, until: undefined }
  const start = midnightToNine(event.start)
  return { ...event, isWholeDays, start, end: addOneHour(start) }
}

/** Lets the event take place every week, for three more weeks at first. */
export function setRepeats(event: EventForm, repeats: boolean): EventForm {
  if (!repeats) return { ...event, until: undefined }
  const hasTimes = !event.isWholeDays && event.start !== midnight(event.start)
  return endOn(hasTimes ? event : setWholeDays(event, false), addDays(event.start, 21))
}

/** When the others of its series come: a new time is meant for all that the change reaches. */
const weeklyStart = ({ start, end, stored }: EventForm): number =>
  stored?.usual && start === stored.start && end === stored.end ? stored.usual.start : start

/**
 * Lets the event come again until a day. Where it was planned, that may be another date: the series ends there with the
 * day that an event would have.
 */
export function endOn(event: EventForm, day: number): EventForm {
  const start = addDays(event.start, calendarDaysBetween(weeklyStart(event), day))
  return { ...event, until: endOfItsDay({ ...event, start }) }
}

/** The day until which it comes again, as `endOn` takes it. */
export const lastDayOf = (event: EventForm): number => addDays(weeklyStart(event), daysLeft(event))

/** Moves the event. The series of a stored one moves with it, to its last day. */
const moveTo = (event: EventForm, start: number, end: number): EventForm => ({
  ...event,
  start,
  end,
  until: isNew(event) ? event.until : movedTo(event, { start, end }).until,
})

/** Moves the event to another day, at the same time of day. */
export function setStartDate(event: EventForm, day: number): EventForm {
  const start = copyTime(day, event.start)
  const end = addDays(event.end, calendarDaysBetween(event.start, start))
  const keepsEnd = event.isWholeDays && isSameOrAfter(event.end, start)
  const moved = moveTo(event, start, keepsEnd ? event.end : end)
  // A new series goes on for a week at least.
  const isShort = moved.until !== undefined && isNew(event) && daysLeft(moved) < 7
  return isShort ? endOn(moved, addDays(day, 7)) : moved
}

/** Of an event of whole days. */
export function setEndDate(event: EventForm, day: number): EventForm {
  const start = isSameOrAfter(day, event.start) ? event.start : yesterday(day)
  return { ...event, start, end: copyTime(day, event.end) }
}

/** The event takes as long as before. */
export const setStartTime = (event: EventForm, start: number): EventForm =>
  moveTo(event, start, start + event.end - event.start)

const latestHour = 4
const longestNight = 12 * hour

/** An event from the evening may end after midnight. Any other end before its start moves all of it. */
export function setEndTime(event: EventForm, time: number): EventForm {
  const { start } = event
  const end = copyTime(start, time)
  if (end > start) return { ...event, end }
  const nextDay = addDays(end, 1)
  if (new Date(end).getHours() < latestHour && nextDay - start <= longestNight)
    return { ...event, end: nextDay }
  return moveTo(event, end - (event.end - start), end)
}

/** The times to save. */
const timesOf = ({ start, end, isWholeDays }: EventForm) =>
  isWholeDays ? { start: midnight(start), end: endOfDay(end) } : { start, end }

export function isValid(event: EventForm): boolean {
  const { start, end } = timesOf(event)
  return start < end && (event.until === undefined || isSameOrAfter(event.until, start))
}

/** Whether both say the same of an event. */
export const isSameEvent = (event: EventForm, other: EventForm): boolean =>
  compared.every((field) => (event[field] || undefined) === (other[field] || undefined)) &&
  event.media.join() === other.media.join()

const compared = ['title', 'start', 'end', 'until', 'isWholeDays', ...eventTexts] as const

/** How an event is called that got no title: Morning Row; Evening Practice; Practice for whole days */
export function generateTitle({ start, isWholeDays }: EventForm, activity?: WorkoutActivity): string {
  const noun = activity ? activities[activity].noun : 'Practice'
  const hour = new Date(start).getHours()
  const part = hour < 12 ? 'Morning' : hour < 17 ? 'Afternoon' : hour < 20 ? 'Evening' : 'Night'
  return isWholeDays ? noun : `${part} ${noun}`
}

/** The event as it is saved. */
export function infoFrom(event: EventForm, activity?: WorkoutActivity): CalendarEntryInfo {
  const { isWholeDays, stored, ...info } = event
  const title = isNullOrEmpty(event.title) ? generateTitle(event, activity) : event.title
  return { ...info, ...timesOf(event), title }
}

/** The note below a series: Every Tuesday until March 25. Creates 4 events. Of another year it names that, too. */
export function seriesNote(event: EventForm): string {
  const weeks = weeksLeft(event)
  if (weeks < 0) return 'Last event in series'
  const count = counted(weeks + 1, 'event', 'events')
  const [first, last] = [weeklyStart(event), lastDayOf(event)]
  const year = isThisYear(last, first) ? '' : `, ${new Date(last).getFullYear()}`
  return `Every ${dayText(first)} until ${longMonthDay(last)}${year}.\n${isNew(event) ? 'Creates' : 'Edits'} ${count}.`
}

/** All-Day, or Multi-Day once it lasts longer. */
export const wholeDaysText = ({ isWholeDays, start, end }: EventForm): string =>
  isWholeDays && !isSameDayAs(start, end) ? 'Multi-Day' : 'All-Day'

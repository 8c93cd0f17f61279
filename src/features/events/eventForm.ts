import {
  addDays,
  addOneHour,
  calendarDaysBetween,
  copyTime,
  endOfDay,
  inWeeks,
  isSameDayAs,
  isSameOrAfter,
  midnight,
  nextRoundHour,
  yesterday,
} from '../../lib/dates'
import { dayText, longMonthDay } from '../../lib/dateTexts'
import { now } from '../../lib/now'
import { isNullOrEmpty } from '../../lib/texts'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { type CalendarEntryInfo, newEntry } from '../calendar/calendarEntryInfo'
import { activities, type WorkoutActivity } from '../workouts/activity'

/** An event while its form is open. Its times follow each other: every change here gives a whole new form. */
export interface EventForm extends CalendarEntryInfo {
  /** It takes whole days, one or several. Its times of day are kept meanwhile, and left out when it is saved. */
  readonly isMultiDay: boolean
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
    media: [],
    mentions: [],
    allEntries: true,
    isMultiDay: false,
  }
}

/** A stored event; `media` has its photos as they stand among the app's files. */
export function eventFrom(entry: CalendarEntry, media: readonly string[]): EventForm {
  const { id, groupId, title, start, end, until, location, notes, mentions } = entry
  const isMultiDay = start === midnight(start) && end === endOfDay(end)
  return {
    id,
    groupId,
    title,
    start,
    end,
    until,
    location,
    notes,
    media,
    mentions,
    allEntries: true,
    isMultiDay,
  }
}

/** The same event once more: by itself, and not yet saved. */
export const copyOf = (event: EventForm): EventForm => ({ ...event, id: newEntry, until: undefined })

const midnightToNine = (time: number) =>
  time === midnight(time) ? new Date(time).setHours(9, 0, 0, 0) : time

/** An event of whole days doesn't repeat; one of a single day begins as an hour. */
export function setMultiDay(event: EventForm, isMultiDay: boolean): EventForm {
  if (isMultiDay) return { ...event, isMultiDay, until: undefined }
  const start = midnightToNine(event.start)
  return { ...event, isMultiDay, start, end: addOneHour(start) }
}

/** Lets the event take place every week, for three more weeks at first. */
export function setRepeats(event: EventForm, repeats: boolean): EventForm {
  if (!repeats) return { ...event, until: undefined }
  const until = endOfDay(addDays(event.start, 21))
  const hasTimes = !event.isMultiDay && event.start !== midnight(event.start)
  return { ...(hasTimes ? event : setMultiDay(event, false)), until }
}

/** Moves the event to another day, at the same time of day. */
export function setStartDate(event: EventForm, day: number): EventForm {
  const { end, until, isMultiDay } = event
  const start = copyTime(day, event.start)
  const moved = addDays(end, calendarDaysBetween(event.start, start))
  const keepsEnd = isMultiDay && isSameOrAfter(end, start)
  return { ...event, start, end: keepsEnd ? end : moved, until: until && untilFor(event, day, until) }
}

/** A series goes on for a week at least, unless this was its last event. */
function untilFor(event: EventForm, day: number, until: number) {
  const leastDays = isLastInSeries(event) ? 0 : 7
  return calendarDaysBetween(day, until) < leastDays ? endOfDay(addDays(day, leastDays)) : until
}

/** Of an event of whole days. */
export function setEndDate(event: EventForm, day: number): EventForm {
  const start = isSameOrAfter(day, event.start) ? event.start : yesterday(day)
  return { ...event, start, end: copyTime(day, event.end) }
}

/** The event takes as long as before. */
export const setStartTime = (event: EventForm, start: number): EventForm => ({
  ...event,
  start,
  end: start + event.end - event.start,
})

const longestNight = 12 * 3_600_000

/** An event may end after midnight. Another time before its start moves all of it. */
export function setEndTime(event: EventForm, time: number): EventForm {
  const { start } = event
  const end = copyTime(start, time)
  if (end > start) return { ...event, end }
  const nextDay = addDays(end, 1)
  if (nextDay - start <= longestNight) return { ...event, end: nextDay }
  return { ...event, end, start: end - (event.end - start) }
}

/** The times to save. */
const timesOf = ({ start, end, isMultiDay }: EventForm) =>
  isMultiDay ? { start: midnight(start), end: endOfDay(end) } : { start, end }

export function isValid(event: EventForm): boolean {
  const { start, end } = timesOf(event)
  return start < end && (event.until === undefined || isSameOrAfter(event.until, start))
}

/** Whether no further event of its series follows. */
export const isLastInSeries = ({ start, until }: Pick<CalendarEntryInfo, 'start' | 'until'>): boolean =>
  until !== undefined && inWeeks(start, until) === 0

/** How an event is called that got no title: Morning Row; Evening Practice; Practice for whole days */
export function generateTitle({ start, isMultiDay }: EventForm, activity?: WorkoutActivity): string {
  const noun = activity ? activities[activity].noun : 'Practice'
  const hour = new Date(start).getHours()
  const part = hour < 12 ? 'Morning' : hour < 17 ? 'Afternoon' : hour < 20 ? 'Evening' : 'Night'
  return isMultiDay ? noun : `${part} ${noun}`
}

/** The event as it is saved. */
export function infoFrom(event: EventForm, activity?: WorkoutActivity): CalendarEntryInfo {
  const { isMultiDay, ...info } = event
  const title = isNullOrEmpty(event.title) ? generateTitle(event, activity) : event.title
  return { ...info, ...timesOf(event), title }
}

/** What a series makes of the calendar: Every Tuesday until March 25. Creates 4 events. */
export function seriesNote(event: EventForm, until: number): string {
  const weeks = inWeeks(event.start, until)
  if (weeks < 0) return 'Last event in series'
  const count = `${weeks + 1} ${weeks === 0 ? 'event' : 'events'}`
  return `Every ${dayText(event.start)} until ${longMonthDay(until)}.\n${isNew(event) ? 'Creates' : 'Edits'} ${count}.`
}

/** All-Day, or Multi-Day once it lasts longer. */
export const wholeDaysText = ({ isMultiDay, start, end }: EventForm): string =>
  isMultiDay && !isSameDayAs(start, end) ? 'Multi-Day' : 'All-Day'

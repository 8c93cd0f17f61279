import { create as createMessage } from '@bufbuild/protobuf'
import { timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  CalendarEntries,
  type CalendarEntry,
  CalendarEntrySchema,
  ListCalendarEventsRequest_FetchDirection as FetchDirection,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../../src/lib/now'
import { endOfItsDay, type WeeklyEvent } from '../../src/lib/series'
import { day, minute } from '../../src/lib/spans'
import { clockOf, timeAt } from '../../src/lib/zonedTimes'
import { editableEvent, openCalendar } from '../calendar/calendar'
import { changeOf, eventOf, eventPart, planOf, workoutPart } from '../calendar/eventRequests'
import { requireTimezone, startOf, withTimes } from '../calendar/eventTimes'
import { readSchedule, type WeeklyPractice } from '../calendar/schedules'
import { pageOf } from '../pages'
import { refuse, requireRole } from '../rights'
import { service } from '../service'

const weeks = 26
const mostPractices = 50
/** The longest schedule, in characters: to read twice as many takes four times as long. */
const longestSchedule = 2000

/** Every member sees the team's calendar and adds to it; an event is changed by who made it, or by captains and above. */
export const calendarEntries = service(CalendarEntries, (backend) => {
  const { tables } = backend
  const entries = tables.calendarEntries
  const { specOf, addSeries, create, update, remove } = openCalendar(backend)

  return {
    createCalendarEntry: (request, caller) => create(caller, eventOf(request)).entries[0] ?? {},
    createRecurringCalendarEntry: (request, caller) => create(caller, eventOf(request)),
    createCalendarEntryWithWorkoutSpec(request, caller) {
      const { entries, specs } = create(caller, eventOf(request), planOf(request))
      return { entry: entries[0], spec: specs[0] }
    },
    createRecurringCalendarEntryWithWorkoutSpec: (request, caller) =>
      create(caller, eventOf(request), planOf(request), request.allEntries === false),

    getCalendarEvent({ id }, caller) {
      const entry = entries.get(id ?? 0)
      if (!entry) throw refuse('This event no longer exists.', Code.NotFound)
      requireRole(tables, caller, entry.groupId)
      return { entry, workoutSpec: specOf(entry) }
    },
    getCalendarWorkout({ groupId, workoutSpecId }, caller) {
      requireRole(tables, caller, groupId)
      const entry = entries
        .by('groupId', groupId)
        .find((each) => workoutSpecId && each.workoutSpecId === workoutSpecId)
      if (!entry) throw refuse('This workout is no longer planned.', Code.NotFound)
      return { entry, workoutSpec: specOf(entry) }
    },

    listCalendarEvents({ groupId, anchorDate, direction, ...page }, caller) {
      requireRole(tables, caller, groupId)
      const anchor = anchorDate ? timestampMs(anchorDate) : now()
      const events = eventsFrom(groupId, anchor, direction)
      const { items, nextPageToken } =
        direction === FetchDirection.MONTH ? { items: events, nextPageToken: '' } : pageOf(events, page, 30)
      return {
        entries: items,
        workoutSpecs: items.flatMap((entry) => specOf(entry) ?? []),
        // A calendar tells what one has done oneself; what everybody did, an event's results.
        associatedWorkouts: items
          .flatMap(({ id }) => tables.workouts.by('calendarId', id))
          .filter(({ uid }) => uid === caller.uid),
        nextPageToken,
      }
    },

    updateCalendarEntry: (request, caller) => update(caller, changeOf(request), 'current').entries[0] ?? {},
    updateRecurringCalendarEntry: (request, caller) => update(caller, changeOf(request), 'following'),
    updateCalendarWorkout(request, caller) {
      const { entries, specs } = update(caller, eventPart(request), 'current', workoutPart(request))
      return { calendarEntry: entries[0], workoutSpec: specs[0] }
    },
    updateRecurringCalendarEntryWithWorkoutSpec: (request, caller) =>
      update(caller, eventPart(request), 'following', workoutPart(request)),

    deleteCalendarEntry({ id }, caller) {
      remove(editableEvent(tables, caller, id), 'current')
      return {}
    },
    deleteRecurringCalendarEntries({ id, all }, caller) {
      remove(editableEvent(tables, caller, id), all ? 'all' : 'following')
      return {}
    },

    createSchedule({ groupId, schedule = '', timezone = 'UTC' }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.CAPTAIN)
      requireTimezone(timezone)
      if (schedule.length > longestSchedule)
        throw refuse(`Please say it in at most ${longestSchedule} characters.`, Code.InvalidArgument)
      const practices = readSchedule(schedule)
      if (practices.length === 0)
        throw refuse('Please name the days and times of your practices.', Code.InvalidArgument)
      if (practices.length > mostPractices)
        throw refuse(`A schedule has room for ${mostPractices} practices a week.`, Code.InvalidArgument)
      return {
        entries: practices.flatMap((practice) => {
          const { location } = practice
          const event = createMessage(CalendarEntrySchema, { title: 'Practice', groupId, timezone, location })
          return addSeries(caller, withTimes(event, halfAYear(practice, timezone)))
        }),
      }
    },
  }

  /** The events of a team from a time on, the nearest first; one that lasts over it is in both directions. */
  function eventsFrom(groupId: number | undefined, anchor: number, direction: FetchDirection | undefined) {
    const all = entries.by('groupId', groupId)
    const byStart = (one: CalendarEntry, other: CalendarEntry) => startOf(one) - startOf(other)
    if (direction === FetchDirection.PREVIOUS)
      return all.filter((entry) => startOf(entry) < anchor).sort((one, other) => byStart(other, one))
    const next = all.filter(({ end }) => end && timestampMs(end) > anchor).sort(byStart)
    const inAMonth = new Date(anchor).setUTCMonth(new Date(anchor).getUTCMonth() + 1)
    return direction === FetchDirection.MONTH ? next.filter((entry) => startOf(entry) < inAMonth) : next
  }
})

/** When a practice comes: from its next time on, every week for half a year. */
function halfAYear(
  { weekday, start: minutes, minutes: length }: WeeklyPractice,
  timezone: string,
): WeeklyEvent {
  const today = Math.floor(clockOf(timezone, now()) / day)
  // The days are counted from a Thursday on.
  const next = today + ((((weekday - today - 4) % 7) + 7) % 7)
  const inWeeks = (weeks: number) => timeAt(timezone, (next + 7 * weeks) * day + minutes * minute)
  const first = inWeeks(0) > now() ? 0 : 1
  const start = inWeeks(first)
  const last = { start: inWeeks(first + weeks - 1), end: 0, timezone }
  return { start, end: start + length * minute, until: endOfItsDay(last), timezone }
}

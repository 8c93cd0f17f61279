import { create as createMessage } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  CalendarEntries,
  type CalendarEntry,
  CalendarEntrySchema,
  ListCalendarEventsRequest_FetchDirection as FetchDirection,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../../src/lib/now'
import { editableEvent, openCalendar } from '../calendar/calendar'
import { eventOf, eventPart, planOf, workoutPart } from '../calendar/eventRequests'
import { readSchedule, type WeeklyPractice } from '../calendar/schedules'
import { following, requireTimezone, type Span, startOf } from '../calendar/series'
import { timeAt, wallTimeIn } from '../calendar/zonedTimes'
import { pageOf } from '../pages'
import { refuse, requireRole } from '../rights'
import { service } from '../service'
import { visibleWorkouts } from '../training/sharing'

/** How long a described schedule goes on: half a year. */
const weeks = 26

/** Every member sees the team's calendar and adds to it; an event is changed by who made it, or by captains and above. */
export const calendarEntries = service(CalendarEntries, (backend) => {
  const { tables } = backend
  const entries = tables.calendarEntries
  const { specOf, add, create, update, remove } = openCalendar(backend)

  return {
    createCalendarEntry: (request, caller) => create(caller, eventOf(request)).entries[0] ?? {},
    createRecurringCalendarEntry: (request, caller) => create(caller, eventOf(request)),
    createCalendarEntryWithWorkoutSpec(request, caller) {
      const { entries, specs } = create(caller, eventOf(request), planOf(request))
      return { entry: entries[0], spec: specs[0] }
    },
    createRecurringCalendarEntryWithWorkoutSpec: (request, caller) =>
      create(caller, eventOf(request), planOf(request)),

    getCalendarEvent({ id }, caller) {
      const entry = entries.get(id ?? 0)
      if (!entry) throw refuse('This event no longer exists.', Code.NotFound)
      requireRole(tables, caller, entry.groupId)
      return { entry, workoutSpec: specOf(entry) }
    },
    getCalendarWorkout({ groupId, workoutSpecId }, caller) {
      requireRole(tables, caller, groupId)
      const entry = entries
        .all()
        .find((each) => each.groupId === groupId && workoutSpecId && each.workoutSpecId === workoutSpecId)
      if (!entry) throw refuse('This workout is no longer planned.', Code.NotFound)
      return { entry, workoutSpec: specOf(entry) }
    },

    listCalendarEvents({ groupId, anchorDate, direction, ...page }, caller) {
      requireRole(tables, caller, groupId)
      const anchor = anchorDate ? timestampMs(anchorDate) : now()
      const events = eventsFrom(groupId, anchor, direction)
      const { items, nextPageToken } =
        direction === FetchDirection.MONTH ? { items: events, nextPageToken: '' } : pageOf(events, page, 30)
      const ids = new Set(items.map(({ id }) => id))
      const isVisible = visibleWorkouts(tables, caller.uid)
      return {
        entries: items,
        workoutSpecs: items.flatMap((entry) => specOf(entry) ?? []),
        associatedWorkouts: tables.workouts
          .all()
          .filter((workout) => ids.has(workout.calendarId ?? 0) && isVisible(workout)),
        nextPageToken,
      }
    },

    updateCalendarEntry: (request, caller) => update(caller, request, false).entries[0] ?? {},
    updateRecurringCalendarEntry: (request, caller) => update(caller, request, true),
    updateCalendarWorkout(request, caller) {
      const { entries, specs } = update(caller, eventPart(request), false, workoutPart(request))
      return { calendarEntry: entries[0], workoutSpec: specs[0] }
    },
    updateRecurringCalendarEntryWithWorkoutSpec: (request, caller) =>
      update(caller, eventPart(request), true, workoutPart(request)),

    deleteCalendarEntry({ id }, caller) {
      remove(editableEvent(tables, caller, id))
      return {}
    },
    deleteRecurringCalendarEntries({ id, all }, caller) {
      const entry = editableEvent(tables, caller, id)
      const isInSeries = ({ parentId }: CalendarEntry) =>
        parentId !== undefined && parentId === entry.parentId
      for (const each of all ? entries.all().filter(isInSeries) : following(entries.all(), entry))
        remove(each)
      return {}
    },

    createSchedule({ groupId, schedule = '', timezone = 'UTC' }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.CAPTAIN)
      requireTimezone(timezone)
      const practices = readSchedule(schedule)
      if (practices.length === 0)
        throw refuse('Please name the days and times of your practices.', Code.InvalidArgument)
      return {
        entries: practices.flatMap((practice) => {
          const spans = nextTimes(practice, timezone)
          const { location } = practice
          const until = timestampFromMs(spans.at(-1)?.start ?? 0)
          const event = createMessage(CalendarEntrySchema, {
            title: 'Practice',
            groupId,
            timezone,
            until,
            location,
          })
          return add(caller, event, spans).entries
        }),
      }
    },
  }

  /** The events of a team from a time on, the nearest first; one that lasts over it is in both directions. */
  function eventsFrom(groupId: number | undefined, anchor: number, direction: FetchDirection | undefined) {
    const all = entries.all().filter((entry) => entry.groupId === groupId)
    const byStart = (one: CalendarEntry, other: CalendarEntry) => startOf(one) - startOf(other)
    if (direction === FetchDirection.PREVIOUS)
      return all.filter((entry) => startOf(entry) < anchor).sort((one, other) => byStart(other, one))
    const next = all.filter(({ end }) => end && timestampMs(end) > anchor).sort(byStart)
    const inAMonth = new Date(anchor).setUTCMonth(new Date(anchor).getUTCMonth() + 1)
    return direction === FetchDirection.MONTH ? next.filter((entry) => startOf(entry) < inAMonth) : next
  }
})

/** When a practice comes, beginning with the next time; the clock shows the same each week, also after it changed. */
function nextTimes({ weekday, start, minutes }: WeeklyPractice, timezone: string): readonly Span[] {
  const today = wallTimeIn(timezone, now())
  const weekdayOfToday = new Date(Date.UTC(today.year, today.month - 1, today.day)).getUTCDay()
  const day = today.day + ((weekday - weekdayOfToday + 7) % 7)
  return Array.from({ length: weeks + 1 }, (_, week) =>
    timeAt(timezone, { ...today, day: day + 7 * week, minutes: start }),
  )
    .filter((time) => time > now())
    .slice(0, weeks)
    .map((time) => ({ start: time, end: time + minutes * 60_000 }))
}

import { create as createMessage } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Availability_Type, AvailabilitySchema } from '../../protocol/gen/halvex/app/v3/availabilities_pb'
import type { CalendarEntry } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { type Membership, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import type { WorkoutSpec } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import {
  atUsualTime,
  endOfDayIn,
  endOfItsDay,
  everyWeek,
  movedAlone,
  movedAlong,
  movedTo,
  untilAlong,
  type WeeklyEvent,
  weeksLeft,
} from '../../src/lib/series'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { levelOf, membershipIn, membershipsIn, refuse, requireRole } from '../rights'
import type { Caller } from '../service'
import type { Tables } from '../tables'
import { changedEvent, type EventChange, type PlanChange } from './eventRequests'
import { requireEnd, requireTimes, startOf, timesOf, withTimes } from './eventTimes'
import { openPlans } from './plans'

/** How far a change reaches in a series: this event alone, also those that follow, or all. */
type Reach = 'current' | 'following' | 'all'

const unplanned = {
  calendarId: undefined,
  workoutSpecId: undefined,
  targetMetric: undefined,
  targetUnits: undefined,
}

/** An event that the caller may change: their own, or as captain and above any of the team. */
export function editableEvent(tables: Tables, caller: Caller, id: number | undefined): CalendarEntry {
  const entry = tables.calendarEntries.get(id ?? 0)
  if (!entry) throw refuse('This event no longer exists.', Code.NotFound)
  requireRole(tables, caller, entry.groupId, entry.uid === caller.uid ? undefined : MembershipRole.CAPTAIN)
  return entry
}

/** The other events of a series that a change of this one reaches, earliest first. */
export function othersOf({ calendarEntries }: Tables, entry: CalendarEntry, reach: Reach) {
  if (reach === 'current' || entry.parentId === undefined) return []
  return calendarEntries
    .by('parentId', entry.parentId)
    .filter(({ id }) => id !== entry.id)
    .filter((each) => reach === 'all' || startOf(each) > startOf(entry))
    .sort((one, other) => startOf(one) - startOf(other))
}

/** The teams' calendars. Every event of a series is a record of its own; all name the same parent. */
export function openCalendar(backend: Backend) {
  const { tables } = backend
  const { calendarEntries: entries } = tables
  const { specOf, specFrom, withPlan, withChangedPlan } = openPlans(tables)

  const answer = (changed: readonly CalendarEntry[], removed: readonly CalendarEntry[] = []) => ({
    entries: [...changed],
    specs: changed.flatMap((entry) => specOf(entry) ?? []),
    removedEntries: removed.map(({ id = 0 }) => id),
  })

  function put(caller: Caller, entry: CalendarEntry): CalendarEntry {
    if (!entry.title?.trim()) throw refuse('An event needs a title.', Code.InvalidArgument)
    requireTimes(timesOf(entry))
    const saved = { ...entry, lastModifiedByUid: caller.uid, updatedAt: timestampFromMs(now()) }
    entries.put(saved.id ?? 0, saved)
    return saved
  }

  function add(caller: Caller, event: CalendarEntry, plan: WorkoutSpec | undefined): CalendarEntry {
    const id = entries.nextId()
    const { uid = caller.uid, parentId = event.until && id } = event
    const added = { ...event, id, uid, parentId, createdAt: timestampFromMs(now()) }
    const entry = put(caller, withPlan(caller, added, plan))
    // The event's author comes to it, also in the weeks that somebody else adds.
    if (membershipIn(tables, uid, entry.groupId)) {
      const { createdAt, updatedAt } = entry
      const rsvpId = tables.availabilities.nextId()
      const by = { uid, lastModifiedByUid: caller.uid, createdAt, updatedAt }
      const given = { id: rsvpId, calendarId: id, type: Availability_Type.AVAILABLE, ...by }
      tables.availabilities.put(rsvpId, createMessage(AvailabilitySchema, given))
    }
    return entry
  }

  /** Adds the event at other times, too. */
  const repeat = (caller: Caller, event: CalendarEntry, times: readonly WeeklyEvent[]) =>
    times.map((each) => add(caller, withTimes(event, each), specOf(event)))

  /** Adds an event, or its whole series, in which either each has the workout or only the first. */
  function addSeries(caller: Caller, event: CalendarEntry, plan?: WorkoutSpec, isPlannedOnce = false) {
    const first = add(caller, event, plan)
    const usual = isPlannedOnce ? { ...first, workoutSpecId: undefined } : first
    return [first, ...repeat(caller, usual, everyWeek(timesOf(first)).slice(1))]
  }

  /** Adds what somebody plans, and tells the team. */
  function create(caller: Caller, event: CalendarEntry, plan?: WorkoutSpec, isPlannedOnce?: boolean) {
    requireRole(tables, caller, event.groupId, MembershipRole.PARENT)
    if (event.until) requireEnd(timesOf(event))
    const planned = plan ?? specFrom(event.groupId, event.workoutSpecId)
    const added = addSeries(caller, event, planned, isPlannedOnce)
    if (added[0]) tellTeam(caller, added[0])
    return answer(added)
  }

  function tellTeam({ uid: senderId }: Caller, { id: calendarId, groupId, title, mentions }: CalendarEntry) {
    const tell = (members: readonly Membership[], body: string) =>
      notify(
        backend,
        members.map(({ uid = 0 }) => uid),
        {
          type: Notification_Type.CALENDAR_ENTRY,
          groupId,
          senderId,
          parentId: calendarId,
          body,
          data: { case: 'calendar', value: { calendarId } },
        },
      )
    const isMentioned = ({ uid = 0 }: Membership) => mentions.includes(uid)
    const takesPart = ({ role }: Membership) => levelOf(role) > levelOf(MembershipRole.SUPPORTER)
    const team = membershipsIn(tables, groupId)
    tell(team.filter(isMentioned), `Mentioned you in ${title}`)
    tell(
      team.filter((member) => takesPart(member) && !isMentioned(member)),
      `Added ${title} to the calendar`,
    )
  }

  /**
   * Changes what a request names in an event, and in those of its series that it reaches, and nothing else there: what
   * single weeks have of their own stays. `WeeklyEvent` says what becomes of their times.
   */
  function update(caller: Caller, change: EventChange, reach: Reach, planChange?: PlanChange) {
    const entry = editableEvent(tables, caller, change.id)
    const { fields, workoutSpecId, until } = change
    const changed = changedEvent(entry, change)
    const [before, after] = [timesOf(entry), timesOf(changed)]
    const isMoved = fields.includes('start') || fields.includes('end')
    const isReplanned = fields.includes('workoutSpecId') && workoutSpecId !== entry.workoutSpecId
    const plan = isReplanned ? specFrom(entry.groupId, workoutSpecId) : undefined

    function moved(each: CalendarEntry): WeeklyEvent {
      if (each !== entry) return movedAlong(timesOf(each), before, after)
      const isAlone = reach === 'current' && othersOf(tables, entry, 'all').length > 0
      return isAlone ? movedAlone(before, after) : movedTo(before, after)
    }
    function save(each: CalendarEntry): CalendarEntry {
      const { notes, mentions } = changed
      let saved = withTimes(changedEvent(each, change), isMoved ? moved(each) : timesOf(each))
      // The notes count on their mentions.
      if (fields.includes('notes') || fields.includes('mentions')) saved = { ...saved, notes, mentions }
      if (isReplanned) saved = withPlan(caller, saved, plan)
      if (planChange) saved = withChangedPlan(caller, saved, planChange)
      return put(caller, saved)
    }
    const [first, ...rest] = [save(entry), ...othersOf(tables, entry, reach).map(save)]
    if (!fields.includes('until')) return answer([first, ...rest])
    return until ? endOn(caller, first, rest, timestampMs(until)) : endRepetition(caller, first, rest)
  }

  /** Lets a series go on until another day: without those that come later, or with new ones like this event. */
  function endOn(caller: Caller, entry: CalendarEntry, following: readonly CalendarEntry[], until: number) {
    const times = timesOf(entry)
    // The last day is meant where the event takes place, whatever clocks its author lives by.
    const endingOn = (time: number) => ({ ...times, until: endOfDayIn(times.timezone, time) })
    const after = endingOn(until)
    requireEnd(after)
    const weekly = atUsualTime(after)
    const [end = 0, newEnd = 0] = [atUsualTime(endingOn(times.until ?? times.start)).until, weekly.until]
    const removed = newEnd < end ? following.filter((each) => startOf(each) > newEnd) : []
    removed.forEach(discard)
    // A series goes by the event that it began with, unless that one has left a series that still does.
    const isTaken = entries.by('parentId', entry.id).length > 0
    const parentId = entry.parentId ?? (isTaken ? entries.nextId() : entry.id)
    const first = put(caller, { ...withTimes(entry, after), parentId })
    const others = moveEnd(othersOf(tables, entry, 'all'), end, newEnd)
    const added = everyWeek(weekly).filter(({ start }) => start > end)
    const isEarlier = (each: CalendarEntry) => startOf(each) < times.start
    const later = [...others.filter((each) => !isEarlier(each)), ...repeat(caller, first, added)]
    return answer([first, ...later, ...others.filter(isEarlier)], removed)
  }

  /** Lets an event stay by itself and no longer repeat, without those others. */
  function endRepetition(caller: Caller, entry: CalendarEntry, others: readonly CalendarEntry[]) {
    const times = { ...timesOf(entry), until: undefined, usual: undefined }
    const single = put(caller, { ...withTimes(entry, times), parentId: undefined })
    others.forEach(discard)
    return answer([single, ...endWithLast(entry)], others)
  }

  function remove(entry: CalendarEntry, reach: Reach) {
    for (const each of [entry, ...othersOf(tables, entry, reach)]) discard(each)
    endWithLast(entry)
  }

  function discard({ id = 0 }: CalendarEntry) {
    entries.delete(id)
    for (const given of tables.availabilities.by('calendarId', id))
      tables.availabilities.delete(given.id ?? 0)
    // Workouts that were done there stay, and stand by themselves.
    for (const workout of tables.workouts.by('calendarId', id))
      tables.workouts.put(workout.id ?? 0, { ...workout, ...unplanned })
  }

  /** Lets what is left of an event's series end with its last event. */
  function endWithLast(entry: CalendarEntry): readonly CalendarEntry[] {
    const series = othersOf(tables, entry, 'all')
    const last = series.at(-1)
    const times = last && timesOf(last)
    return times?.until && weeksLeft(times) > 0 ? moveEnd(series, times.until, endOfItsDay(times)) : []
  }

  /** Every event of a series tells its end. */
  const moveEnd = (series: readonly CalendarEntry[], from: number, to: number) =>
    series.map((entry) => {
      const times = timesOf(entry)
      const moved = withTimes(entry, { ...times, until: untilAlong(times, from, to) })
      entries.put(moved.id ?? 0, moved)
      return moved
    })

  return { specOf, addSeries, create, update, remove }
}

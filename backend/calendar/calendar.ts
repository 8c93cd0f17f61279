import { clone, create as createMessage, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { type CalendarEntry, CalendarEntrySchema } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { type WorkoutSpec, WorkoutSpecSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { activeMemberships, refuse, requireRole } from '../rights'
import type { Caller } from '../service'
import type { Tables } from '../tables'
import { changedEvent, changedFields, changedPlan, type EventChange, type PlanChange } from './eventRequests'
import {
  dayIn,
  following,
  later,
  requireTimezone,
  type Span,
  spanOf,
  startOf,
  timesOf,
  weekly,
} from './series'

/** An event that the caller may change: their own, or as captain and above any of the team. */
export function editableEvent(tables: Tables, caller: Caller, id: number | undefined): CalendarEntry {
  const entry = tables.calendarEntries.get(id ?? 0)
  if (!entry) throw refuse('This event no longer exists.', Code.NotFound)
  requireRole(tables, caller, entry.groupId, entry.uid === caller.uid ? undefined : MembershipRole.CAPTAIN)
  return entry
}

/**
 * The teams' calendars. Every event of a series is a record of its own, with a workout of its own where one is
 * planned; all name the first one as their parent.
 */
export function openCalendar(backend: Backend) {
  const { tables } = backend
  const { calendarEntries: entries, workoutSpecs: specs } = tables
  const specOf = ({ workoutSpecId }: CalendarEntry) => specs.get(workoutSpecId ?? 0)

  /** Adds an event at each of these times. Where a workout is planned, each has one of its own. */
  function add(caller: Caller, event: CalendarEntry, spans: readonly Span[], plan?: WorkoutSpec) {
    const time = timestampFromMs(now())
    const by = { uid: caller.uid, lastModifiedByUid: caller.uid, createdAt: time, updatedAt: time }
    const isSeries = event.until !== undefined
    const added: CalendarEntry[] = []
    for (const span of spans) {
      const entry = clone(CalendarEntrySchema, event)
      Object.assign(entry, by, timesOf(span), { id: entries.nextId(), uid: event.uid ?? caller.uid })
      if (isSeries) entry.parentId ??= added[0]?.parentId ?? entry.id
      if (plan) entry.workoutSpecId = addPlan(caller, plan, entry.groupId).id
      entries.put(entry.id ?? 0, entry)
      added.push(entry)
    }
    return { entries: added, specs: plan ? added.flatMap((entry) => specOf(entry) ?? []) : [] }
  }

  function addPlan(caller: Caller, plan: WorkoutSpec, groupId: number | undefined): WorkoutSpec {
    const time = timestampFromMs(now())
    const by = { uid: caller.uid, lastModifiedByUid: caller.uid, createdAt: time, updatedAt: time }
    const spec = Object.assign(clone(WorkoutSpecSchema, plan), by, { id: specs.nextId(), groupId })
    specs.put(spec.id, spec)
    return spec
  }

  /** Adds a new event, or its whole series, and tells the team. */
  function create(caller: Caller, request: MessageInitShape<typeof CalendarEntrySchema>, plan?: WorkoutSpec) {
    const event = createMessage(CalendarEntrySchema, request)
    const { groupId, title, mentions, until, timezone = 'UTC' } = event
    requireRole(tables, caller, groupId)
    if (!title?.trim()) throw refuse('An event needs a title.', Code.InvalidArgument)
    requireTimezone(timezone)
    const span = spanOf(event)
    const added = add(caller, event, until ? weekly(timezone, span, timestampMs(until)) : [span], plan)

    const team = activeMemberships(tables, Membership_Type.GROUP)
      .filter(({ parentId }) => parentId === groupId)
      .map(({ uid = 0 }) => uid)
    const calendarId = added.entries[0]?.id
    const tell = (isMeant: (uid: number) => boolean, body: string) =>
      notify(backend, team.filter(isMeant), {
        type: Notification_Type.CALENDAR_ENTRY,
        groupId,
        senderId: caller.uid,
        parentId: calendarId,
        body,
        data: { case: 'calendar', value: { calendarId } },
      })
    tell((uid) => mentions.includes(uid), `Mentioned you in ${title}`)
    tell((uid) => !mentions.includes(uid), `Added ${title} to the calendar`)
    return added
  }

  /** Changes an event, and with `isSeries` those of its series that follow; the series then ends with `until`. */
  function update(caller: Caller, request: EventChange, isSeries: boolean, plan?: PlanChange) {
    const entry = editableEvent(tables, caller, request.id)
    const timezone = entry.timezone ?? 'UTC'
    const fields = changedFields(request)
    const changed = changedEvent(entry, request)
    if (!changed.title?.trim()) throw refuse('An event needs a title.', Code.InvalidArgument)
    const span = spanOf(changed)
    if (isSeries) changed.parentId ??= changed.id
    const dayOf = (each: CalendarEntry) => dayIn(timezone, startOf(each))
    const isMoved = fields.includes('start') || fields.includes('end')

    function save(each: CalendarEntry): CalendarEntry {
      const saved = each === entry ? changed : changedEvent(each, request)
      if (isMoved && each !== entry)
        Object.assign(saved, timesOf(later(timezone, span, dayOf(each) - dayOf(entry))))
      if (plan) {
        const spec = specOf(each)
        if (spec) specs.put(spec.id ?? 0, changedPlan(spec, plan))
        else
          saved.workoutSpecId = addPlan(
            caller,
            changedPlan(createMessage(WorkoutSpecSchema), plan),
            each.groupId,
          ).id
      }
      saved.lastModifiedByUid = caller.uid
      saved.updatedAt = timestampFromMs(now())
      entries.put(saved.id ?? 0, saved)
      return saved
    }

    let saved = (isSeries ? following(entries.all(), entry) : [entry]).map(save)
    const removedEntries: number[] = []
    const { until } = changed
    if (isSeries && until) {
      // Refuses an end before the beginning.
      const spans = weekly(timezone, span, timestampMs(until))
      const lastDay = dayIn(timezone, timestampMs(until))
      for (const each of saved.filter((each) => dayOf(each) > lastDay)) {
        removedEntries.push(each.id ?? 0)
        remove(each)
      }
      saved = saved.filter((each) => dayOf(each) <= lastDay)
      if (fields.includes('until')) {
        const reached = Math.max(...saved.map(dayOf))
        const missing = spans.filter(({ start }) => dayIn(timezone, start) > reached)
        saved.push(...add(caller, changed, missing, specOf(changed)).entries)
        // The earlier ones of the series tell its end, too.
        for (const each of entries.all().filter(({ parentId }) => parentId === changed.parentId)) {
          if (startOf(each) >= span.start) continue
          const earlier = Object.assign(clone(CalendarEntrySchema, each), { until })
          entries.put(earlier.id ?? 0, earlier)
          saved.push(earlier)
        }
      }
    }
    return { entries: saved, specs: saved.flatMap((each) => specOf(each) ?? []), removedEntries }
  }

  function remove({ id }: CalendarEntry) {
    entries.delete(id ?? 0)
    for (const { id: answerId, calendarId } of tables.availabilities.all())
      if (calendarId === id) tables.availabilities.delete(answerId ?? 0)
  }

  return { specOf, add, create, update, remove }
}

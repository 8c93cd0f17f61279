import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  Availabilities,
  type Availability,
  Availability_Type,
  AvailabilitySchema,
  type CreateAvailabilityRequest,
  type CreateRecurringAvailabilityRequest,
  RecurringOption,
  type UpdateAvailabilityRequest,
  type UpdateRecurringAvailabilityRequest,
} from '../../protocol/gen/halvex/app/v3/availabilities_pb'
import type { CalendarEntry } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { dateIn } from '../../src/lib/dateIn'
import { now } from '../../src/lib/now'
import { editableEvent, othersOf } from '../calendar/calendar'
import { startOf } from '../calendar/eventTimes'
import { memoized } from '../memoized'
import { notify } from '../notify'
import { isCoach, membershipIn, membershipsIn, membersOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { readersOf } from '../shown'
import { masked } from '../updates'

const rsvpTexts: Readonly<Partial<Record<Availability_Type, string>>> = {
  [Availability_Type.AVAILABLE]: 'Going',
  [Availability_Type.UNAVAILABLE]: 'Not Going',
}

const dayFormat = new Intl.DateTimeFormat('en', {
  weekday: 'short',
  month: 'short',
  day: 'numeric',
  timeZone: 'UTC',
})

/** The event as somebody is told of it: all of a series have the same name. */
function nameOf(event: CalendarEntry, isFirst: boolean) {
  const day = dayFormat.format(Date.parse(dateIn(event.timezone, startOf(event))))
  return `${event.title} ${isFirst ? `from ${day} on` : `on ${day}`}`
}

/** Who comes to an event. Members RSVP for themselves; who may change the event does so for everybody. */
export const availabilities = service(Availabilities, (backend) => {
  const { tables } = backend
  const rsvpOf = (uid: number, calendarId: number | undefined) =>
    tables.availabilities.by('calendarId', calendarId).find((each) => each.uid === uid)

  /** Supporters hear how many come, but not why somebody doesn't. */
  function rsvpsTo({ id, groupId }: CalendarEntry, caller: Caller): readonly Availability[] {
    const given = tables.availabilities.by('calendarId', id)
    if (readersOf(tables, groupId).has(caller.uid)) return given
    return given.map((each) => (each.uid === caller.uid ? each : { ...each, reasonUnavailable: undefined }))
  }

  /** The event, if the caller may RSVP to it for this person. */
  function eventFor(caller: Caller, calendarId: number | undefined, uid: number): CalendarEntry {
    const entry = tables.calendarEntries.get(calendarId ?? 0)
    if (!entry) throw refuse('This event no longer exists.', Code.NotFound)
    if (uid === caller.uid) requireRole(tables, caller, entry.groupId)
    else editableEvent(tables, caller, calendarId)
    return entry
  }

  /** Stores an RSVP to an event, and with `isRecurring` the same to those of its series that follow. */
  function give(caller: Caller, entry: CalendarEntry, given: Availability, isRecurring: boolean) {
    const { uid = 0, type, reasonUnavailable } = given
    if (!type) throw refuse('Please answer with yes or no.', Code.InvalidArgument)
    const events = [entry, ...othersOf(tables, entry, isRecurring ? 'following' : 'current')]
    const time = timestampFromMs(now())
    const saved = events.map(({ id: calendarId }) => {
      const known = rsvpOf(uid, calendarId)
      const rsvp = create(AvailabilitySchema, {
        id: known?.id ?? tables.availabilities.nextId(),
        uid,
        calendarId,
        type,
        reasonUnavailable,
        createdAt: known?.createdAt ?? time,
        updatedAt: time,
        lastModifiedByUid: caller.uid,
      })
      tables.availabilities.put(rsvp.id ?? 0, rsvp)
      return rsvp
    })
    // The event's author and the coaches hear who comes.
    const hearing = membershipsIn(tables, entry.groupId).filter(
      (member) => member.uid === entry.uid || isCoach(member.role),
    )
    if (rsvpTexts[type] && uid === caller.uid)
      notify(
        backend,
        hearing.flatMap((member) => member.uid ?? []),
        {
          type: Notification_Type.AVAILABILITY,
          groupId: entry.groupId,
          senderId: uid,
          parentId: entry.id,
          body: `Answered “${rsvpTexts[type]}” to ${nameOf(entry, saved.length > 1)}`,
          data: { case: 'availability', value: { calendarId: entry.id, availabilityId: saved[0]?.id, type } },
        },
      )
    return saved
  }

  function first(caller: Caller, request: CreateAvailabilityRequest | CreateRecurringAvailabilityRequest) {
    const { calendarId, userId: uid = caller.uid, type, reasonUnavailable } = request
    const entry = eventFor(caller, calendarId, uid)
    if (!membershipIn(tables, uid, entry.groupId))
      throw refuse('They are no longer a member of this team.', Code.InvalidArgument)
    if (rsvpOf(uid, calendarId)) throw refuse('This has been answered already.', Code.AlreadyExists)
    const given = create(AvailabilitySchema, { uid, type, reasonUnavailable })
    return give(caller, entry, given, isRecurring(request))
  }

  function change(caller: Caller, request: UpdateAvailabilityRequest | UpdateRecurringAvailabilityRequest) {
    const known = tables.availabilities.get(request.id ?? 0)
    // RSVPs go with their event.
    if (!known) throw refuse('This event no longer exists.', Code.NotFound)
    const entry = eventFor(caller, known.calendarId, known.uid ?? 0)
    const changed = masked(AvailabilitySchema, known, request, ['type', 'reasonUnavailable'])
    return give(caller, entry, changed, isRecurring(request))
  }

  return {
    listAvailability({ calendarId, calendarIds, onlyMine, userId }, caller) {
      const ids = new Set(calendarId === undefined ? calendarIds : [calendarId])
      const events = [...ids].flatMap((id) => tables.calendarEntries.get(id) ?? [])
      for (const groupId of new Set(events.map((event) => event.groupId)))
        requireRole(tables, caller, groupId)
      const uid = onlyMine ? caller.uid : userId
      if (uid === caller.uid)
        return { items: tables.availabilities.by('uid', uid).filter((each) => ids.has(each.calendarId ?? 0)) }
      if (uid !== undefined)
        return {
          items: events.flatMap((event) => rsvpsTo(event, caller)).filter((each) => each.uid === uid),
        }
      // An event tells also of those who have left since; a calendar only counts.
      return {
        items: events.flatMap((event) =>
          rsvpsOf(
            rsvpsTo(event, caller),
            calendarId === undefined ? membersOf(tables, event.groupId) : undefined,
          ),
        ),
      }
    },
    createAvailability: (request, caller) => first(caller, request)[0] ?? {},
    createRecurringAvailability: (request, caller) => ({ items: first(caller, request) }),
    updateAvailability: (request, caller) => change(caller, request)[0] ?? {},
    updateRecurringAvailability: (request, caller) => ({ availabilities: change(caller, request) }),
  }
})

/** Everybody's RSVPs to an event, or those of some. */
const rsvpsOf = memoized((rsvps: readonly Availability[], people: ReadonlySet<number> | undefined) =>
  rsvps.filter(({ uid = 0 }) => !people || people.has(uid)),
)

const isRecurring = (request: object) =>
  'recurringOption' in request && request.recurringOption === RecurringOption.CURRENT_AND_FOLLOWING

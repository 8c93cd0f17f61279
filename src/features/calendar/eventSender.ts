import { isUnreachable } from '../../lib/failure'
import { atUsualTime, hasNewEnd } from '../../lib/series'
import { toFailure } from '../../store/failures'
import { quietly } from '../../store/operation'
import type { AppState, Services } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { takeStoredFiles } from '../files/filesOperations'
import { selectUrls } from '../files/filesSelectors'
import { noTeam } from '../groups/group'
import { baseOf } from '../outbox/baseOf'
import type { Sender, Sending, SubmissionInfos, SubmissionOf } from '../outbox/outbox'
import type { CalendarEntry } from './calendarEntry'
import { newEntry, type PlannedEvent } from './calendarEntryInfo'
import { CreateEvent, CreateSchedule, DeleteCalendarEntry, GetEvent, UpdateEvent } from './calendarOperations'

type EventForm = SubmissionInfos['event']
type Stored = Awaited<ReturnType<Services['calendar']['updateEvent']>>

const sendEvent =
  ({ id: submissionId, info: event, unanswered = [] }: SubmissionOf<'event'>) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<Stored> => {
    if (!event.before) return dispatch(quietly(CreateEvent({ submissionId, ...event }))).unwrap()
    const base = plannedBase(event.before, unanswered, event, getState())
    return dispatch(quietly(UpdateEvent({ submissionId, ...event, before: base }))).unwrap()
  }

/** A form that says what is stored. */
const formOf =
  ({ entry, spec }: PlannedEvent) =>
  (dispatch: AppDispatch): EventForm => ({
    info: { ...entry, media: dispatch(takeStoredFiles(entry.media)) },
    spec,
  })

/** Undoes what was meant for more events of the series, or for fewer, if any of it has arrived. */
function undoEvent({ info: { before, reach }, unanswered = [] }: SubmissionOf<'event'>): Sending | undefined {
  const [first] = unanswered
  if (!before || !first || first.reach === reach) return undefined
  return async (dispatch, getState) => {
    const { calendarEntry } = await dispatch(GetEvent({ calendarId: before.entry.id })).unwrap()
    if (calendarEntry.updatedAt === before.entry.updatedAt) return
    const { entry, spec } = before
    const isMoved = unanswered.some(({ info }) => info.start !== entry.start || info.end !== entry.end)
    // Of a week that was moved by itself, the others go back to their own time, and then it does.
    const weekly = isMoved && entry.usual ? { ...entry, ...atUsualTime(entry) } : entry
    const form = { ...dispatch(formOf({ entry: weekly, spec })), reach: first.reach }
    const base = plannedBase(before, unanswered, form, getState())
    await dispatch(quietly(UpdateEvent({ ...form, before: base }))).unwrap()
    if (weekly === entry) return
    const own = dispatch(formOf(before))
    await dispatch(quietly(UpdateEvent({ ...own, before: { entry: weekly, spec } }))).unwrap()
  }
}

/** The event with which a change of it begins, whatever earlier tries have stored: see `baseOf`. */
function plannedBase(
  before: PlannedEvent,
  tries: readonly EventForm[],
  wanted: EventForm,
  state: AppState,
): PlannedEvent {
  if (tries.length === 0) return before
  const entryOf = ({ info, spec }: EventForm) => ({
    ...info,
    media: selectUrls(state, info.media),
    workoutSpecId: spec && newEntry,
  })
  const entry = baseOf(before.entry, tries.map(entryOf), entryOf(wanted))
  // The end moves along with the event, so whether it is a new one isn't told by itself.
  const isNewEnd = [before.entry, ...tries.map(({ info }) => info)].some((each) =>
    hasNewEnd(each, wanted.info),
  )
  const specs = tries.flatMap(({ spec }) => spec ?? [])
  const isPlanned = before.spec && wanted.spec && specs.length === tries.length
  return {
    entry: isNewEnd && wanted.info.until !== undefined ? { ...entry, until: undefined } : entry,
    spec: isPlanned ? baseOf(before.spec, specs, wanted.spec) : undefined,
  }
}

/** Gives a new event, and with it its whole series, what its form says now. */
function changeEvent({ info: event }: SubmissionOf<'event'>, { entries, specs }: Stored): Sending {
  const [entry] = entries
  if (!entry) throw new Error('An answer without its event')
  const spec = specs.find(({ id }) => id === entry.workoutSpecId)
  const { id, parentId } = entry
  const reach = parentId === undefined ? 'current' : 'currentAndFollowing'
  // A series would move to its new days with its end; that is where the form has it.
  const before = { entry: { ...entry, until: undefined }, spec }
  return quietly(UpdateEvent({ ...event, info: { ...event.info, id }, reach, before }))
}

/** Deletes one or several series that were just made. */
const deleteSeries =
  ({ entries }: Stored) =>
  async (dispatch: AppDispatch) => {
    const beginnings = new Map<number, CalendarEntry>()
    for (const entry of entries.toReversed()) beginnings.set(entry.parentId ?? entry.id, entry)
    // The first one goes last: while that is there, the gateway names them all once more.
    for (const { id: calendarId } of beginnings.values()) {
      const deletion = DeleteCalendarEntry({ calendarId, reach: 'currentAndFollowing' })
      const result = await dispatch(quietly(deletion))
      if (DeleteCalendarEntry.rejected.match(result) && isUnreachable(toFailure(result.error)))
        throw result.error
    }
  }

export const eventSender: Sender<'event'> = {
  send: sendEvent,
  change: changeEvent,
  // Whether it comes again, and which of them have a workout. A change of all would also give them the first one's own.
  fixed: ({ info: { until }, spec, reach }) => [
    until !== undefined,
    reach === 'current' ? spec : spec !== undefined,
    reach,
  ],
  delete: deleteSeries,
  undo: undoEvent,
  blank: (event) => ({ ...event, info: { ...event.info, groupId: noTeam, media: [] } }),
  // By itself: what was meant for others, too, is undone there first.
  begun: (event, dispatch) =>
    event.before ? { ...dispatch(formOf(event.before)), before: event.before, reach: 'current' } : event,
}

export const scheduleSender: Sender<'schedule'> = {
  send: ({ id: submissionId, groupId, info }) => quietly(CreateSchedule({ submissionId, groupId, ...info })),
  delete: deleteSeries,
  // Its team is that of the submission, which is none then.
  blank: (schedule) => schedule,
}

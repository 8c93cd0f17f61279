import { isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import { quietly } from '../../store/operation'
import type { AppState, Services } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { selectUrls } from '../files/filesSelectors'
import type { Sender, Sending, SubmissionInfos, SubmissionOf } from '../outbox/outbox'
import type { CalendarEntry } from './calendarEntry'
import type { PlannedEvent } from './calendarEntryInfo'
import { CreateEvent, CreateSchedule, DeleteCalendarEntry, GetEvent, UpdateEvent } from './calendarOperations'

type Stored = Awaited<ReturnType<Services['calendar']['updateEvent']>>

const sendEvent =
  ({ id: submissionId, type, info: event }: SubmissionOf<'event'>) =>
  (dispatch: AppDispatch) => ({
    async unwrap(): Promise<Stored> {
      if (type === 'create') return dispatch(quietly(CreateEvent({ submissionId, ...event }))).unwrap()
      // An event that an older build has left on the device may not say how its form began.
      const before = event.before ?? (await dispatch(loadPlannedEvent(event.info.id)))
      return dispatch(quietly(UpdateEvent({ ...event, before }))).unwrap()
    },
  })

const loadPlannedEvent =
  (calendarId: number) =>
  async (dispatch: AppDispatch): Promise<PlannedEvent> => {
    const { calendarEntry, workoutSpec } = await dispatch(GetEvent({ calendarId })).unwrap()
    return { entry: calendarEntry, spec: workoutSpec }
  }

/** Gives a stored event, and with a new one its whole series, what its form says now. */
function changeEvent(
  { type, info: event }: SubmissionOf<'event'>,
  { entries, specs }: Stored,
  words: SubmissionInfos['event'],
): Sending {
  const entry = entries.find(({ id }) => id === event.info.id) ?? entries[0]
  if (!entry) throw new Error('An answer without its event')
  const spec = specs.find(({ id }) => id === entry.workoutSpecId)
  const { id, parentId } = entry
  if (type === 'update')
    return (dispatch, getState) =>
      dispatch(quietly(UpdateEvent({ ...event, before: lastSaid(words, entry, getState()) })))
  const reach = parentId === undefined ? 'current' : 'currentAndFollowing'
  // A series would move to its new days with its end; that is where the form has it.
  const before = { entry: { ...entry, until: undefined }, spec }
  return quietly(UpdateEvent({ ...event, info: { ...event.info, id }, reach, before }))
}

/** The event as the last try had it. What others have changed in it differs from the form, too, but stays. */
const lastSaid = (
  { info, spec }: SubmissionInfos['event'],
  entry: CalendarEntry,
  state: AppState,
): PlannedEvent => ({
  entry: {
    ...entry,
    until: undefined,
    location: undefined,
    notes: undefined,
    ...info,
    media: selectUrls(state, info.media),
    workoutSpecId: spec && entry.workoutSpecId,
  },
  spec,
})

/** Deletes one or several series that were just made. */
const deleteSeries =
  ({ entries }: Stored) =>
  (dispatch: AppDispatch) => ({
    async unwrap() {
      const beginnings = new Map<number, CalendarEntry>()
      for (const entry of entries.toReversed()) beginnings.set(entry.parentId ?? entry.id, entry)
      // The first one goes last: while that is there, the gateway names them all once more.
      for (const { id: calendarId } of beginnings.values()) {
        const deletion = DeleteCalendarEntry({ calendarId, reach: 'currentAndFollowing' })
        const result = await dispatch(quietly(deletion))
        if (DeleteCalendarEntry.rejected.match(result) && isUnreachable(toFailure(result.error)))
          throw result.error
      }
    },
  })

export const eventSender: Sender<'event'> = {
  send: sendEvent,
  failed: 'Your event could not be saved',
  isToldByForm: true,
  rewrite: {
    change: changeEvent,
    // Whether it comes again, and which of them have a workout.
    fixed: ({ info: { until }, spec, reach }) => [until !== undefined, spec !== undefined, reach],
    delete: deleteSeries,
  },
}

export const scheduleSender: Sender<'schedule'> = {
  send: ({ id: submissionId, groupId, info }) => quietly(CreateSchedule({ submissionId, groupId, ...info })),
  failed: 'Your schedule could not be created',
  isToldByForm: true,
  rewrite: { fixed: ({ schedule }) => schedule, delete: deleteSeries },
}

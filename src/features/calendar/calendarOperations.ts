import { load, operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import { uploadedUrls } from '../files/filesSelectors'
import { selectedTeam } from '../groups/groupsSelectors'
import { ListUsers } from '../users/usersOperations'
import { type CalendarEntry, peopleOf, type RecurringOption } from './calendarEntry'
import type { CalendarEntryInfo, PlannedEvent, WorkoutSpecInfo } from './calendarEntryInfo'

/** An event as it is to be. */
interface EventForm {
  readonly info: CalendarEntryInfo
  /** The workout that is planned for it. */
  readonly spec?: WorkoutSpecInfo
  /** How far a change reaches in its series; of a new series, which events have the workout. */
  readonly reach?: RecurringOption
  /** The stored event as its form began with it: only the difference is saved. A new one has none. */
  readonly before?: PlannedEvent
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    event: EventForm
    schedule: { readonly schedule: string }
  }
}

/** The same for every try of what a form says. */
interface Sent {
  readonly submissionId?: string
}

/** Creates an event, or with `until` a weekly series. */
export const CreateEvent = operation(
  'CreateEvent',
  async (
    { submissionId, info, spec, reach = 'currentAndFollowing' }: EventForm & Sent,
    { state, services },
  ) => {
    const media = uploadedUrls(state, info.media)
    const created = await services.calendar.createEvent({ submissionId, info, spec, reach, media })
    const ids = created.entries.map(({ id }) => id)
    // The gateway has written down already that the event's author comes.
    const availabilities = await services.availabilities.listAvailabilitiesOf(ids).catch(() => [])
    return { ...created, availabilities }
  },
)

/** Saves an edited event, alone or with those that follow in its series. Without `spec` no workout is planned any more. */
export const UpdateEvent = operation(
  'UpdateEvent',
  ({ info, reach = 'current', ...event }: EventForm & Sent & { before: PlannedEvent }, { state, services }) =>
    services.calendar.updateEvent({ ...event, info, reach, media: uploadedUrls(state, info.media) }),
)

interface AssignWorkoutArgs {
  readonly calendarId: number
  readonly spec: WorkoutSpecInfo
  readonly reach: RecurringOption
}

/** Plans a workout for a stored event, alone or with those that follow in its series. */
export const AssignWorkout = operation(
  'AssignWorkout',
  ({ calendarId, spec, reach }: AssignWorkoutArgs, { state, services }) =>
    services.calendar.assignWorkout(storedEntry(state, calendarId), spec, reach),
)

/** Deletes an event, alone or with those that follow in its series. */
export const DeleteCalendarEntry = operation(
  'DeleteCalendarEntry',
  async ({ calendarId, reach }: { calendarId: number; reach: RecurringOption }, { state, services }) => {
    const entry = storedEntry(state, calendarId)
    await services.calendar.deleteEvent(entry, reach)
    const { id, parentId, start } = entry
    const isSeries = reach === 'currentAndFollowing' && parentId !== undefined
    const removed = Object.values(state.calendar.calendarEntries).filter(
      (each) => each.id === id || (isSeries && each.parentId === parentId && each.start > start),
    )
    return { entries: [], specs: [], removedEntries: removed.map((each) => each.id) }
  },
)

type GetEventArgs = { readonly calendarId: number } | { readonly workoutSpecId: number }

/** Loads an event with its planned workout, by its own id or by that workout's in the selected team. */
export const GetEvent = load(
  'GetEvent',
  async (args: GetEventArgs, { state, services, dispatch }) => {
    const event =
      'calendarId' in args
        ? await services.calendar.getEvent(args.calendarId)
        : await services.calendar.getEventBySpec(selectedTeam(state), args.workoutSpecId)
    void dispatch(ListUsers({ userIds: peopleOf(event.calendarEntry) }))
    return event
  },
  {
    pendingId: (args) =>
      'calendarId' in args ? `GetEvent-${args.calendarId}` : `GetEvent-spec-${args.workoutSpecId}`,
  },
)

/** Loads what the power of a team's athletes is measured against. */
export const GetPaceManagement = load('GetPaceManagement', ({ groupId }: { groupId: number }, { services }) =>
  services.calendar.getPaceManagement(groupId),
)

/** Loads planned workouts. */
export const ListWorkoutSpecs = load(
  'ListWorkoutSpecs',
  ({ groupId, workoutSpecIds }: { groupId: number; workoutSpecIds: readonly number[] }, { services }) =>
    services.workouts.listWorkoutSpecs(groupId, workoutSpecIds),
)

interface ScheduleArgs extends Sent {
  readonly groupId: number
  readonly schedule: string
}

/** Puts the practices into a team's calendar that a coach describes in their own words. */
export const CreateSchedule = operation(
  'CreateSchedule',
  ({ submissionId, groupId, schedule }: ScheduleArgs, { services }) =>
    services.calendar.createSchedule(groupId, schedule, submissionId),
)

function storedEntry({ calendar }: AppState, id: number): CalendarEntry {
  const entry = calendar.calendarEntries[id]
  if (!entry) throw new Error('This event no longer exists')
  return entry
}

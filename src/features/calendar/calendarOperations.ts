import { isSameOrAfter, monday } from '../../lib/dates'
import { now } from '../../lib/now'
import { operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import { areUploaded, selectUrls } from '../files/filesSelectors'
import { selectedTeam } from '../groups/groupsSelectors'
import { ListUsers } from '../users/usersOperations'
import { AddWorkouts } from '../workouts/workoutsOperations'
import type { CalendarEntry, CalendarEventsFetchDirection } from './calendarEntry'
import type { CalendarEntryInfo, WorkoutSpecInfo } from './calendarEntryInfo'

interface ListCalendarEventsArgs {
  readonly groupId: number
  readonly direction: CalendarEventsFetchDirection
  /** Begins anew, with the week of this time. Otherwise the list goes on where it has ended. */
  readonly anchorDate?: number
}

/** Loads events of a team's calendar, the answers to those from this week on, and the workouts that go with them. */
export const ListCalendarEvents = operation(
  'ListCalendarEvents',
  async ({ groupId, direction, anchorDate }: ListCalendarEventsArgs, { state, services, dispatch }) => {
    const schedule = state.calendar.schedules[groupId]
    const anchor = anchorDate ?? schedule?.anchorDate ?? now()
    const token =
      direction === 'previous' ? schedule?.previous.nextPageToken : schedule?.forward.nextPageToken
    const page = await services.calendar.listCalendarEvents(
      groupId,
      anchor,
      direction,
      anchorDate === undefined ? token : undefined,
    )
    const thisWeek = monday(now())
    const answered = page.events.filter(({ start }) => isSameOrAfter(start, thisWeek)).map(({ id }) => id)
    const availabilities = await services.availabilities.listAvailabilitiesOf(answered)
    dispatch(AddWorkouts({ workouts: page.associatedWorkouts }))
    void dispatch(
      loadUsers([
        ...page.associatedWorkouts.flatMap(({ uid, mentions }) => [uid, ...mentions]),
        ...availabilities.map(({ uid }) => uid),
        ...page.events.flatMap(peopleOf),
      ]),
    )
    return { ...page, answered, availabilities, anchorDate: anchor }
  },
  {
    failure: 'page',
    pendingId: ({ groupId, direction, anchorDate }) =>
      anchorDate === undefined
        ? `${groupId}-ListMoreCalendarEvents-${direction}`
        : `${groupId}-ListCalendarEvents`,
  },
)

interface EventForm {
  readonly info: CalendarEntryInfo
  /** The workout that is planned for it. */
  readonly spec?: WorkoutSpecInfo
}

/** Creates an event, or with `until` a weekly series, with a workout for each where one is planned. */
export const CreateEvent = operation('CreateEvent', ({ info, spec }: EventForm, { state, services }) =>
  services.calendar.createEvent({ info, spec, media: uploaded(state, info.media) }),
)

/**
 * Saves an edited event; with `until` and `allEntries` also those that follow in its series. Without `spec` no workout
 * is planned for it any more.
 */
export const UpdateEvent = operation('UpdateEvent', ({ info, spec }: EventForm, { state, services }) => {
  const stored = storedEntry(state, info.id)
  const storedSpec = state.calendar.workoutSpecs[stored.workoutSpecId ?? 0]
  return services.calendar.updateEvent({
    stored,
    storedSpec,
    info,
    spec,
    media: uploaded(state, info.media),
  })
})

/** Deletes an event; with `allEntries` also those that follow in its series. */
export const DeleteCalendarEntry = operation(
  'DeleteCalendarEntry',
  async ({ calendarId, allEntries }: { calendarId: number; allEntries: boolean }, { state, services }) => {
    const entry = storedEntry(state, calendarId)
    await services.calendar.deleteEvent(entry, allEntries)
    return entry
  },
)

type GetEventArgs = { readonly calendarId: number } | { readonly workoutSpecId: number }

/** Loads an event with its planned workout, by its own id or by that workout's in the selected team. */
export const GetEvent = operation(
  'GetEvent',
  async (args: GetEventArgs, { state, services, dispatch }) => {
    const event =
      'calendarId' in args
        ? await services.calendar.getEvent(args.calendarId)
        : await services.calendar.getEventBySpec(selectedTeam(state), args.workoutSpecId)
    void dispatch(loadUsers(peopleOf(event.calendarEntry)))
    return event
  },
  {
    failure: 'page',
    pendingId: (args) =>
      'calendarId' in args ? `GetEvent-${args.calendarId}` : `GetEvent-spec-${args.workoutSpecId}`,
  },
)

/** Loads what the power of a team's athletes is measured against. */
export const GetPaceManagement = operation(
  'GetPaceManagement',
  ({ groupId }: { groupId: number }, { services }) => services.calendar.getPaceManagement(groupId),
  { failure: 'page' },
)

/** Loads planned workouts. */
export const ListWorkoutSpecs = operation(
  'ListWorkoutSpecs',
  ({ groupId, workoutSpecIds }: { groupId: number; workoutSpecIds: readonly number[] }, { services }) =>
    services.workouts.listWorkoutSpecs(groupId, workoutSpecIds),
  { failure: 'page' },
)

/** Puts the practices into the selected team's calendar that a coach describes in their own words. */
export const CreateSchedule = operation(
  'CreateSchedule',
  ({ schedule }: { schedule: string }, { state, services }) =>
    services.calendar.createSchedule(selectedTeam(state), schedule),
)

function storedEntry({ calendar }: AppState, id: number): CalendarEntry {
  const entry = calendar.calendarEntries[id]
  if (!entry) throw new Error('This event no longer exists')
  return entry
}

/** The addresses of picked photos. */
function uploaded(state: AppState, ids: readonly string[]): readonly string[] {
  if (!areUploaded(state, ids)) throw new Error('Please wait until all photos are uploaded')
  return selectUrls(state, ids)
}

const peopleOf = ({ uid, mentions }: CalendarEntry) => [uid, ...mentions]

/** Sees to it that names and pictures are there. */
const loadUsers = (ids: readonly number[]) => ListUsers({ userIds: [...new Set(ids)].filter((id) => id > 0) })

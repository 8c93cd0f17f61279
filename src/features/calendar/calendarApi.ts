import {
  CalendarEntries,
  type CalendarEntry as CalendarEntryMessage,
  ListCalendarEventsRequest_FetchDirection as FetchDirection,
  type GetCalendarEventResponse,
  type GetCalendarWorkoutResponse,
} from '../../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import {
  type PaceManagement as PaceManagementMessage,
  PaceManagements,
} from '../../../protocol/gen/halvex/app/v3/pace_managements_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { timeFrom, timestampOf, UnreadableRecord, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { pick } from '../../lib/pick'
import { nullIfEmpty } from '../../lib/texts'
import { sqlTimezone } from '../../lib/timezone'
import type { PaceManagement } from '../workouts/loadManagement'
import { intervalTotalMeters, intervalTotalWorkingSeconds, type WorkoutSpec } from '../workouts/workout'
import { wireActivity, wireWorkoutType, workoutFrom, workoutSpecFrom } from '../workouts/workoutRecordsApi'
import { isDistance, isTime } from '../workouts/workoutTypes'
import {
  type CalendarEntry,
  type CalendarEventsFetchDirection,
  eventTexts,
  type RecurringOption,
  takesWholeDays,
} from './calendarEntry'
import {
  type CalendarEntryInfo,
  type PlannedEvent,
  sentTexts,
  type WorkoutSpecInfo,
} from './calendarEntryInfo'
import {
  type Changes,
  eventChanges,
  planChanges,
  requestOf,
  type SpecValues,
  wholePlan,
  withoutPlan,
} from './eventUpdate'
import { onTheseClocks } from './wholeDays'

const wireDirection = wireEnum<CalendarEventsFetchDirection>({
  previous: FetchDirection.PREVIOUS,
  forward: FetchDirection.FORWARD,
  month: FetchDirection.MONTH,
})

const pageSize = 30

interface NewEvent {
  readonly info: CalendarEntryInfo
  /** The addresses of the photos in `info`. */
  readonly media: readonly string[]
  /** The workout that is planned. */
  readonly spec?: WorkoutSpecInfo
  /** How far a change reaches in its series; of a new one, which events have the workout. */
  readonly reach: RecurringOption
}

interface Creation extends NewEvent {
  /** The same for every try. */
  readonly submissionId?: string | undefined
}

interface EventUpdate extends Creation {
  /** The event, with its workout, as its form began with them. */
  readonly before: PlannedEvent
}

interface ChangedEvents {
  /** Every event that changed. */
  readonly entries: readonly CalendarEntry[]
  readonly specs: readonly WorkoutSpec[]
  /** The ids of events that the series no longer has. */
  readonly removedEntries: readonly number[]
}

export function createCalendarApi(gateway: Gateway) {
  const calendar = gateway.client(CalendarEntries)
  const paceManagements = gateway.client(PaceManagements)
  const entriesFrom = (messages: readonly CalendarEntryMessage[]) => gateway.records(messages, entryFrom)

  /** Sends an update of an event, which may also say what to train, and may reach those of its series that follow. */
  async function update(
    { id, groupId }: CalendarEntry,
    isPlanned: boolean,
    isSeries: boolean,
    changes: readonly Changes[],
    submissionId?: string,
  ): Promise<ChangedEvents> {
    const request = { id, calendarId: id, groupId, ...requestOf(...changes) }
    const options = sentAs(submissionId)
    if (isSeries) {
      const { entries, removedEntries, specs } = isPlanned
        ? await calendar.updateRecurringCalendarEntryWithWorkoutSpec(request, options)
        : { specs: [], ...(await calendar.updateRecurringCalendarEntry(request, options)) }
      return { entries: entriesFrom(entries), specs: gateway.records(specs, workoutSpecFrom), removedEntries }
    }
    const { calendarEntry, workoutSpec } = isPlanned
      ? await calendar.updateCalendarWorkout(request, options)
      : { calendarEntry: await calendar.updateCalendarEntry(request, options) }
    return {
      entries: [entryFrom(calendarEntry)],
      specs: workoutSpec ? [workoutSpecFrom(workoutSpec)] : [],
      removedEntries: [],
    }
  }

  return {
    /** A page of a team's events, counted from a moment on, with the workouts planned and logged for them. */
    async listCalendarEvents(
      groupId: number,
      anchorDate: number,
      direction: CalendarEventsFetchDirection,
      pageToken?: string,
    ) {
      const response = await calendar.listCalendarEvents({
        groupId,
        anchorDate: timestampOf(anchorDate),
        direction: wireDirection.to(direction),
        ...(direction !== 'month' && { pageSize, pageToken: pageToken || undefined }),
      })
      return {
        events: entriesFrom(response.entries),
        specs: gateway.records(response.workoutSpecs, workoutSpecFrom),
        associatedWorkouts: gateway.records(response.associatedWorkouts, workoutFrom),
        nextPageToken: response.nextPageToken ?? '',
      }
    },

    getEvent: async (id: number) => plannedEventFrom(await calendar.getCalendarEvent({ id })),

    /** The event for which a workout is planned. */
    getEventBySpec: async (groupId: number, workoutSpecId: number) =>
      plannedEventFrom(await calendar.getCalendarWorkout({ groupId, workoutSpecId })),

    /** Creates an event, or all events of a weekly series, with the workout that is planned for each. */
    async createEvent({ info, media, spec, reach, submissionId }: Creation): Promise<ChangedEvents> {
      const { until } = info
      const event = entryValues(info, media)
      const series = until === undefined ? undefined : { ...event, until: timestampOf(until) }
      const options = sentAs(submissionId)
      if (!spec) {
        const entries = series
          ? (await calendar.createRecurringCalendarEntry(series, options)).entries
          : [await calendar.createCalendarEntry(event, options)]
        return { entries: entriesFrom(entries), specs: [], removedEntries: [] }
      }
      if (series) {
        const { entries, specs } = await calendar.createRecurringCalendarEntryWithWorkoutSpec(
          { ...series, ...specValues(spec), allEntries: reach === 'currentAndFollowing' },
          options,
        )
        return {
          entries: entriesFrom(entries),
          specs: gateway.records(specs, workoutSpecFrom),
          removedEntries: [],
        }
      }
      const planned = { ...event, ...specValues(spec) }
      const created = await calendar.createCalendarEntryWithWorkoutSpec(planned, options)
      return {
        entries: [entryFrom(created.entry)],
        specs: created.spec ? [workoutSpecFrom(created.spec)] : [],
        removedEntries: [],
      }
    },

    /** Saves what a form changed in an event, or in it and those that follow. Without `spec` no workout is planned. */
    async updateEvent({ before, spec, reach, submissionId, ...form }: EventUpdate): Promise<ChangedEvents> {
      const { entry } = before
      const isSeries = reach === 'currentAndFollowing'
      const plan = spec && planChanges(specValues(spec), before.spec && specValues(before.spec))
      const isPlanned = plan !== undefined && plan.paths.length > 0
      const event = eventChanges({ ...form, before: entry, isSeries, isPlanned })
      const isUnplanned = !plan && entry.workoutSpecId !== undefined
      const changes = [event, ...(plan ? [plan] : []), ...(isUnplanned ? [withoutPlan] : [])]
      return update(entry, isPlanned, isSeries, changes, submissionId)
    },

    /** Plans a workout for a stored event, or for it and those that follow. */
    assignWorkout: (stored: CalendarEntry, spec: WorkoutSpecInfo, reach: RecurringOption) =>
      update(stored, true, reach === 'currentAndFollowing', [wholePlan(specValues(spec))]),

    /** Deletes an event, or it and those of its series that follow. */
    async deleteEvent({ id, groupId, parentId }: CalendarEntry, reach: RecurringOption) {
      if (parentId !== undefined && reach === 'currentAndFollowing')
        await calendar.deleteRecurringCalendarEntries({ id, groupId, all: false })
      else await calendar.deleteCalendarEntry({ id, groupId })
    },

    /** The results against which the power of a team's athletes is measured. */
    getPaceManagement: async (groupId: number) =>
      gateway.records(
        (await paceManagements.listPaceManagement({ owner: { case: 'groupId', value: groupId } })).items,
        paceManagementFrom,
      ),

    /** Fills the calendar of a team from a description of its weeks. */
    async createSchedule(groupId: number, schedule: string, submissionId?: string): Promise<ChangedEvents> {
      const request = { groupId, schedule, timezone: sqlTimezone() }
      const { entries } = await calendar.createSchedule(request, sentAs(submissionId))
      return { entries: entriesFrom(entries), specs: [], removedEntries: [] }
    },
  }
}

/** A new event as the gateway takes it. */
function entryValues(info: CalendarEntryInfo, media: readonly string[]) {
  const { groupId, title, start, end, mentions, timezone } = info
  return {
    groupId,
    title,
    start: timestampOf(start),
    end: timestampOf(end),
    allDay: takesWholeDays(info),
    ...sentTexts(info),
    mentions: [...mentions],
    media: [...media],
    timezone,
  }
}

function specValues(spec: WorkoutSpecInfo): SpecValues {
  const { name, activity, workoutType, intervalCount, restSeconds, powerGoal, effort } = spec
  return {
    name: nullIfEmpty(name),
    activity: wireActivity.to(activity),
    workoutType: wireWorkoutType.to(workoutType),
    ...(isDistance(workoutType) && { meters: intervalTotalMeters(spec) }),
    ...(isTime(workoutType) && { workingSeconds: intervalTotalWorkingSeconds(spec) }),
    intervalCount,
    restSeconds,
    powerGoal,
    effort,
  }
}

const plannedEventFrom = ({ entry, workoutSpec }: GetCalendarEventResponse | GetCalendarWorkoutResponse) => ({
  calendarEntry: entryFrom(entry),
  workoutSpec: workoutSpec && workoutSpecFrom(workoutSpec),
})

function entryFrom(message: CalendarEntryMessage | undefined): CalendarEntry {
  if (!message) throw new UnreadableRecord('An answer without its event')
  return onTheseClocks({
    ...pick(message, eventTexts),
    id: message.id ?? -1,
    parentId: message.parentId,
    title: message.title ?? '',
    start: timeFrom(message.start) ?? 0,
    end: timeFrom(message.end) ?? 0,
    until: timeFrom(message.until),
    usual: message.usualStart && {
      start: timeFrom(message.usualStart) ?? 0,
      end: timeFrom(message.usualEnd) ?? 0,
    },
    timezone: message.timezone ?? 'UTC',
    zoom: timeFrom(message.zoom),
    workoutSpecId: message.workoutSpecId,
    groupId: message.groupId ?? 0,
    uid: message.uid ?? 0,
    media: message.media,
    mentions: message.mentions,
    createdAt: timeFrom(message.createdAt) ?? 0,
    updatedAt: timeFrom(message.updatedAt) ?? 0,
  } satisfies Complete<CalendarEntry>)
}

const paceManagementFrom = (message: PaceManagementMessage): Complete<PaceManagement> => ({
  id: message.id ?? -1,
  uid: message.uid ?? 0,
  timestamp: timeFrom(message.timestamp) ?? 0,
  benchmark: message.benchmark ?? 0,
  maxWatts: message.maxWatts ?? 0,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

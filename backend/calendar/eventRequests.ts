import { create, type MessageInitShape } from '@bufbuild/protobuf'
import type { FieldMask } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import type {
  CalendarEntry,
  CalendarEntrySchema,
  UpdateCalendarEntryRequest,
  UpdateCalendarWorkoutRequest,
  UpdateRecurringCalendarEntryRequest,
  UpdateRecurringCalendarEntryWithWorkoutSpecRequest,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { type WorkoutSpec, WorkoutSpecSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { refuse } from '../rights'
import { replaced } from '../updates'

/** A record's fields, of which each request has some. */
type Fields<Message> = Partial<Omit<Message, '$typeName'>>

/** The event of a request that creates one. */
export const eventOf = (request: Fields<CalendarEntry>): MessageInitShape<typeof CalendarEntrySchema> => ({
  groupId: request.groupId,
  title: request.title,
  start: request.start,
  end: request.end,
  until: request.until,
  allDay: request.allDay,
  timezone: request.timezone,
  location: request.location,
  zoom: request.zoom,
  notes: request.notes,
  mentions: request.mentions,
  media: request.media,
  workoutSpecId: request.workoutSpecId,
})

/** The workout of a request that creates an event with one. */
export const planOf = (request: Fields<WorkoutSpec>): WorkoutSpec =>
  create(WorkoutSpecSchema, {
    name: request.name,
    activity: request.activity,
    workoutType: request.workoutType,
    meters: request.meters,
    workingSeconds: request.workingSeconds,
    intervalCount: request.intervalCount,
    restSeconds: request.restSeconds,
    powerGoal: request.powerGoal,
    effort: request.effort,
    isTest: request.isTest,
  })

/** The changes of an event. Those of the `fields` that have no value here are cleared. */
export interface EventChange
  extends Partial<
      Pick<
        UpdateRecurringCalendarEntryRequest,
        'title' | 'start' | 'end' | 'until' | 'location' | 'notes' | 'workoutSpecId'
      >
    >,
    Pick<
      UpdateRecurringCalendarEntryRequest,
      'id' | 'addMentions' | 'removeMentions' | 'addMedia' | 'removeMedia'
    > {
  readonly fields: readonly string[]
}

/** The changes of the planned workout, likewise. */
export type PlanChange = Fields<WorkoutSpec> & { readonly fields: readonly string[] }

type PlanRequest = UpdateCalendarWorkoutRequest | UpdateRecurringCalendarEntryWithWorkoutSpecRequest

/** The fields of an event by their names in requests. Requests that also plan a workout keep the two apart. */
const eventPaths: Readonly<Record<string, string>> = {
  title: 'title',
  start: 'start',
  end: 'end',
  location: 'location',
  notes: 'notes',
  mentions: 'mentions',
  media: 'media',
  workoutSpecId: 'workoutSpecId',
  entry_title: 'title',
  entry_start: 'start',
  entry_end: 'end',
  entry_until: 'until',
  entry_location: 'location',
  entry_notes: 'notes',
  entry_media: 'media',
}

const planPaths: Readonly<Record<string, string>> = {
  spec_name: 'name',
  spec_activity: 'activity',
  spec_workout_type: 'workoutType',
  spec_meters: 'meters',
  spec_working_seconds: 'workingSeconds',
  spec_interval_count: 'intervalCount',
  spec_rest_seconds: 'restSeconds',
  spec_power_goal: 'powerGoal',
  spec_effort: 'effort',
}

const pathsOf = ({ updateMask }: { readonly updateMask?: FieldMask }) => updateMask?.paths ?? []

function fieldsOf(request: { readonly updateMask?: FieldMask }): readonly string[] {
  const unknown = pathsOf(request).find((path) => !eventPaths[path] && !planPaths[path])
  if (unknown) throw refuse(`“${unknown}” can’t be changed here.`, Code.InvalidArgument)
  return pathsOf(request).flatMap((path) => eventPaths[path] ?? [])
}

export const changeOf = (
  request: UpdateCalendarEntryRequest | UpdateRecurringCalendarEntryRequest,
): EventChange => ({ ...request, fields: fieldsOf(request) })

/** The event's part of a request that also plans a workout. */
export const eventPart = (request: PlanRequest): EventChange => ({
  id: request.calendarId,
  title: request.entryTitle,
  start: request.entryStart,
  end: request.entryEnd,
  until: 'until' in request ? request.until : undefined,
  location: request.entryLocation,
  notes: request.entryNotes,
  workoutSpecId: request.workoutSpecId,
  addMentions: request.addMentions,
  removeMentions: request.removeMentions,
  addMedia: request.entryAddMedia,
  removeMedia: request.entryRemoveMedia,
  fields: fieldsOf(request),
})

/** The workout's part. */
export const workoutPart = (request: PlanRequest): PlanChange => ({
  name: request.specName,
  activity: request.specActivity,
  workoutType: request.specWorkoutType,
  meters: request.specMeters,
  workingSeconds: request.specWorkingSeconds,
  intervalCount: request.specIntervalCount,
  restSeconds: request.specRestSeconds,
  powerGoal: request.specPowerGoal,
  effort: request.specEffort,
  fields: pathsOf(request).flatMap((path) => planPaths[path] ?? []),
})

const picked = <Change extends EventChange | PlanChange>(change: Change, names: readonly (keyof Change)[]) =>
  Object.fromEntries(
    names.filter((name) => change.fields.includes(name as string)).map((name) => [name, change[name]]),
  )

/** The event as the request wants it, but for its workout and the end of its series. */
export function changedEvent(entry: CalendarEntry, change: EventChange): CalendarEntry {
  const { fields, addMentions, removeMentions, addMedia, removeMedia } = change
  return {
    ...entry,
    ...picked(change, ['title', 'start', 'end', 'location', 'notes']),
    ...(fields.includes('mentions') && { mentions: replaced(entry.mentions, removeMentions, addMentions) }),
    ...(fields.includes('media') && { media: replaced(entry.media, removeMedia, addMedia) }),
  }
}

export const changedPlan = (plan: WorkoutSpec, change: PlanChange): WorkoutSpec => ({
  ...plan,
  ...picked(change, change.fields as readonly (keyof PlanChange)[]),
})

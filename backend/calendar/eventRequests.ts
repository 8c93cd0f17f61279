import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { type FieldMask, FieldMaskSchema } from '@bufbuild/protobuf/wkt'
import {
  type CalendarEntry,
  CalendarEntrySchema,
  type UpdateCalendarWorkoutRequest,
  type UpdateRecurringCalendarEntryRequest,
  type UpdateRecurringCalendarEntryWithWorkoutSpecRequest,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { type WorkoutSpec, WorkoutSpecSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { masked } from '../updates'

/** What any of the requests changes in an event. */
export type EventChange = Partial<
  Pick<
    UpdateRecurringCalendarEntryRequest,
    'title' | 'start' | 'end' | 'until' | 'location' | 'notes' | 'workoutSpecId'
  >
> &
  Pick<
    UpdateRecurringCalendarEntryRequest,
    'id' | 'addMentions' | 'removeMentions' | 'addMedia' | 'removeMedia' | 'updateMask'
  >

/** What requests have of a record, whatever else they are. */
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

type PlanRequest = UpdateCalendarWorkoutRequest | UpdateRecurringCalendarEntryWithWorkoutSpecRequest

/** A field by its own name: `workoutType` for `spec_workout_type`. */
const fieldOf = (path: string) =>
  path.replace(/^(entry|spec)_/, '').replace(/_(.)/g, (_, letter: string) => letter.toUpperCase())

function maskOf(request: { readonly updateMask?: FieldMask }, isMeant: (path: string) => boolean) {
  return create(FieldMaskSchema, { paths: request.updateMask?.paths.filter(isMeant).map(fieldOf) })
}

/** Requests that also plan a workout keep its fields and the event's apart by prefixes. This is the event's part. */
export const eventPart = (request: PlanRequest): EventChange => ({
  id: request.calendarId,
  title: request.entryTitle,
  start: request.entryStart,
  end: request.entryEnd,
  until: 'until' in request ? request.until : undefined,
  location: request.entryLocation,
  notes: request.entryNotes,
  addMentions: request.addMentions,
  removeMentions: request.removeMentions,
  addMedia: request.entryAddMedia,
  removeMedia: request.entryRemoveMedia,
  updateMask: maskOf(request, (path) => path.startsWith('entry_') || path === 'mentions'),
})

export type PlanChange = Partial<WorkoutSpec> & { readonly updateMask: FieldMask }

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
  updateMask: maskOf(request, (path) => path.startsWith('spec_')),
})

/** The event as the request wants it. */
export function changedEvent(entry: CalendarEntry, request: EventChange): CalendarEntry {
  const paths = changedFields(request)
  const updateMask = create(FieldMaskSchema, { paths: paths.filter((path) => !lists.includes(path)) })
  const changed = masked(CalendarEntrySchema, entry, { ...request, updateMask }, [
    'title',
    'start',
    'end',
    'until',
    'location',
    'notes',
    'workoutSpecId',
  ])
  if (paths.includes('mentions'))
    changed.mentions = replaced(entry.mentions, request.removeMentions, request.addMentions)
  if (paths.includes('media')) changed.media = replaced(entry.media, request.removeMedia, request.addMedia)
  return changed
}

const lists = ['media', 'mentions']

export const changedFields = (request: EventChange): readonly string[] => maskOf(request, () => true).paths

const replaced = <Item>(items: readonly Item[], removed: readonly Item[], added: readonly Item[]) => [
  ...items.filter((item) => !removed.includes(item) && !added.includes(item)),
  ...added,
]

export const changedPlan = (spec: WorkoutSpec, request: PlanChange): WorkoutSpec =>
  masked(WorkoutSpecSchema, spec, request, [
    'name',
    'activity',
    'workoutType',
    'meters',
    'workingSeconds',
    'intervalCount',
    'restSeconds',
    'powerGoal',
    'effort',
  ])

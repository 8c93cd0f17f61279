import { create } from '@bufbuild/protobuf'
import { protoSnakeCase } from '@bufbuild/protobuf/reflect'
import type { FieldMask } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type CalendarEntry,
  CalendarEntrySchema,
  type CreateCalendarEntryRequest,
  type CreateCalendarEntryWithWorkoutSpecRequest,
  type CreateRecurringCalendarEntryRequest,
  type CreateRecurringCalendarEntryWithWorkoutSpecRequest,
  type UpdateCalendarEntryRequest,
  type UpdateCalendarWorkoutRequest,
  type UpdateRecurringCalendarEntryRequest,
  type UpdateRecurringCalendarEntryWithWorkoutSpecRequest,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { type WorkoutSpec, WorkoutSpecSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { pick } from '../../src/lib/pick'
import { refuse } from '../rights'
import { mentionsAfter, replaced } from '../updates'

type PlannedCreation =
  CreateCalendarEntryWithWorkoutSpecRequest | CreateRecurringCalendarEntryWithWorkoutSpecRequest
type Creation = CreateCalendarEntryRequest | CreateRecurringCalendarEntryRequest | PlannedCreation
type Update = UpdateCalendarEntryRequest | UpdateRecurringCalendarEntryRequest
/** Keeps an event and its workout apart: `entryTitle` and `specName`, or `entry_title` and `spec_name` in its mask. */
type PlannedUpdate = UpdateCalendarWorkoutRequest | UpdateRecurringCalendarEntryWithWorkoutSpecRequest

/** One of the two in such a request, by its own names. */
type Part<Prefix extends string> = {
  [Name in keyof PlannedUpdate as Name extends `${Prefix}${infer Own}`
    ? Uncapitalize<Own>
    : never]: PlannedUpdate[Name]
}

/** What people set of an event as it is. Each of the eight requests above has it, or the compiler says so here. */
const eventFields = ['title', 'start', 'end', 'location', 'notes'] as const satisfies readonly (keyof (
  | Creation
  | Update
) &
  keyof Part<'entry'>)[]

/** The same of a planned workout. */
const planFields = [
  'name',
  'activity',
  'workoutType',
  'meters',
  'workingSeconds',
  'intervalCount',
  'restSeconds',
  'powerGoal',
  'effort',
] as const satisfies readonly (keyof PlannedCreation & keyof Part<'spec'>)[]

/** The event of a request that creates one: the two have the same names. */
export const eventOf = ({ $typeName: _, ...request }: Creation): CalendarEntry =>
  create(CalendarEntrySchema, request)

/** The workout of a request that creates an event with one. */
export const planOf = ({ $typeName: _, ...request }: PlannedCreation): WorkoutSpec =>
  create(WorkoutSpecSchema, request)

/** The changes of an event. Those of the `fields` that have no value here are cleared. */
export interface EventChange
  extends Partial<Pick<CalendarEntry, (typeof eventFields)[number] | 'id' | 'until' | 'workoutSpecId'>>,
    Pick<Update, 'addMentions' | 'removeMentions' | 'addMedia' | 'removeMedia'> {
  readonly fields: readonly string[]
}

/** The changes of the planned workout, likewise. */
export interface PlanChange extends Partial<Pick<WorkoutSpec, (typeof planFields)[number]>> {
  readonly fields: readonly string[]
}

/** The fields of an event and of its workout by their paths in masks. */
const eventPaths = new Map<string, string>([
  ...[...eventFields, 'mentions', 'media', 'workoutSpecId'].map((name) => [name, name] as const),
  ...[...eventFields, 'until', 'media'].map((name) => [`entry_${protoSnakeCase(name)}`, name] as const),
])
const planPaths = new Map<string, string>(planFields.map((name) => [`spec_${protoSnakeCase(name)}`, name]))

const pathsOf = ({ updateMask }: { readonly updateMask?: FieldMask }) => updateMask?.paths ?? []

function fieldsOf(request: Update | PlannedUpdate): readonly string[] {
  const unknown = pathsOf(request).find((path) => !eventPaths.has(path) && !planPaths.has(path))
  if (unknown) throw refuse(`“${unknown}” can’t be changed here.`, Code.InvalidArgument)
  return pathsOf(request).flatMap((path) => eventPaths.get(path) ?? [])
}

function part<Prefix extends string>(request: PlannedUpdate, prefix: Prefix) {
  const own = Object.entries(request).flatMap(([name, value]) =>
    name.startsWith(prefix)
      ? [[name.charAt(prefix.length).toLowerCase() + name.slice(prefix.length + 1), value]]
      : [],
  )
  return Object.fromEntries(own) as Part<Prefix>
}

export const changeOf = (request: Update): EventChange => ({ ...request, fields: fieldsOf(request) })

/** The event's part of a request that also plans a workout. */
export const eventPart = (request: PlannedUpdate): EventChange => ({
  ...request,
  ...part(request, 'entry'),
  id: request.calendarId,
  fields: fieldsOf(request),
})

/** The workout's part. */
export const workoutPart = (request: PlannedUpdate): PlanChange => ({
  ...part(request, 'spec'),
  fields: pathsOf(request).flatMap((path) => planPaths.get(path) ?? []),
})

/** The event as the request wants it, but for its workout and the end of its series. */
export function changedEvent(entry: CalendarEntry, change: EventChange): CalendarEntry {
  const { fields, addMedia, removeMedia } = change
  return {
    ...entry,
    ...pick(
      change,
      eventFields.filter((name) => fields.includes(name)),
    ),
    ...(fields.includes('mentions') && { mentions: mentionsAfter(entry.mentions, change) }),
    ...(fields.includes('media') && { media: replaced(entry.media, removeMedia, addMedia) }),
  }
}

export const changedPlan = (plan: WorkoutSpec, change: PlanChange): WorkoutSpec => ({
  ...plan,
  ...pick(
    change,
    planFields.filter((name) => change.fields.includes(name)),
  ),
})

import type { MessageInitShape } from '@bufbuild/protobuf'
import type {
  CreateWorkoutRequestSchema,
  ListWorkoutsRequest_WhereSchema,
  UpdateWorkoutRequestSchema,
} from '../../../protocol/gen/halvex/app/v3/workouts_pb'
import { timestampOf } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { listChange, mentionsChange } from '../../lib/listChange'
import { now } from '../../lib/now'
import { nullIfEmpty } from '../../lib/texts'
import { sqlTimezone } from '../../lib/timezone'
import { activityNames } from './activity'
import { type CoreWorkout, generateName, nameOrGenerated, type Workout } from './workout'
import { athleteOf, type KnownWorkout, taggedAthletes, type WorkoutInfo } from './workoutInfo'
import { wireActivity, wireActivityType, wireWorkoutType } from './workoutRecordsApi'
import { activityTypes, isDistance, isInterval, workoutTypes } from './workoutTypes'

const finite = (value: number | undefined) => (Number.isFinite(value) ? value : undefined)
/** Where a form has 0 for what nobody filled in. */
const positive = (value: number | undefined) => finite(value) || undefined

export interface NewWorkout {
  readonly info: WorkoutInfo
  /** The addresses of its pictures. */
  readonly images: readonly string[]
  /** Who sends it. */
  readonly uid: number
  /** A UUID, the same for another try. */
  readonly idempotencyKey: string
}

/** All that the gateway takes of a new workout, but for what only watches and logbooks send. */
type Creation = Omit<
  MessageInitShape<typeof CreateWorkoutRequestSchema>,
  '$typeName' | 'groupId' | 'integrationId' | 'integrationType' | 'data'
>

export function createRequest(workout: NewWorkout): Complete<Creation> {
  const { info, images, uid, idempotencyKey } = workout
  const sharedWith = taggedAthletes(info)
  const owner = athleteOf(info, uid)
  if (owner === undefined) throw new Error('Please select who did this workout')
  return {
    timestamp: timestampOf(info.timestamp ?? now()),
    name: info.name === undefined ? generateName(info) : info.name.trim(),
    meters: finite(info.meters),
    workingSeconds: finite(info.workingSeconds),
    strokeRate: positive(info.strokeRate),
    watts: positive(info.watts),
    effort: info.effort,
    workoutSpecId: info.workoutSpecId,
    calendarId: info.calendarId,
    location: info.location,
    notes: nullIfEmpty(info.notes),
    images: [...images],
    intervalCount: info.intervalCount || undefined,
    restSeconds: info.restSeconds || undefined,
    targetMetric: info.targetMetric,
    targetUnits: info.targetUnits,
    mentions: [...info.mentions],
    sharedWith,
    uid: owner,
    timezone: sqlTimezone(),
    groupIds: [...new Set(info.groups)],
    activity: wireActivity.to(info.activity),
    workoutType: wireWorkoutType.to(info.workoutType),
    activityType: info.activityType && wireActivityType.to(info.activityType),
    idempotencyKey,
  }
}

type Update = Omit<MessageInitShape<typeof UpdateWorkoutRequestSchema>, '$typeName'>

const areEqual = (one: readonly number[], other: readonly number[]) => one.join() === other.join()

const asNumber = (value: number | undefined) => (value === undefined ? undefined : (finite(value) ?? 0))

/** What a form can change in a workout by itself. Notes go with their mentions, and pictures are added and removed. */
type Field = Exclude<keyof Workout & keyof WorkoutInfo, 'notes' | 'mentions' | 'images'>

/** How each of them is sent. Without a value it is cleared. */
const sent: Readonly<Record<Field, (info: WorkoutInfo) => Partial<Update>>> = {
  name: (info) => ({ name: nameOrGenerated(info) }),
  timestamp: ({ timestamp = now() }) => ({ timestamp: timestampOf(timestamp) }),
  activity: ({ activity }) => ({ activity: wireActivity.to(activity) }),
  workoutType: ({ workoutType }) => ({ workoutType: wireWorkoutType.to(workoutType) }),
  activityType: ({ activityType }) => ({ activityType: activityType && wireActivityType.to(activityType) }),
  meters: ({ meters }) => ({ meters: asNumber(meters) }),
  workingSeconds: ({ workingSeconds }) => ({ workingSeconds: asNumber(workingSeconds) }),
  intervalCount: ({ intervalCount }) => ({ intervalCount: asNumber(intervalCount) }),
  restSeconds: ({ restSeconds }) => ({ restSeconds: asNumber(restSeconds) }),
  strokeRate: ({ strokeRate }) => ({ strokeRate: asNumber(strokeRate) }),
  watts: ({ watts }) => ({ watts: asNumber(watts) }),
  effort: ({ effort }) => ({ effort }),
  location: ({ location }) => ({ location }),
  workoutSpecId: ({ workoutSpecId }) => ({ workoutSpecId }),
  calendarId: ({ calendarId }) => ({ calendarId }),
  targetMetric: ({ targetMetric }) => ({ targetMetric: targetMetric && Math.trunc(targetMetric) }),
  targetUnits: ({ targetUnits }) => ({ targetUnits }),
  integrationType: () => ({ clearIntegration: true }),
}

/** The names that masks have for some of them. */
const paths: Partial<Record<Field, string>> = {
  workoutType: 'workout_type',
  integrationType: 'clearIntegration',
}

/** Names what differs from the workout that was there before, and the pictures. */
export function updateRequest(before: KnownWorkout, info: WorkoutInfo, images: readonly string[]): Update {
  const pictures = listChange(before.images, images)
  const changes: { path: string; fields: Partial<Update> }[] = [
    { path: 'images', fields: { removeImages: pictures.removed, addImages: pictures.added } },
  ]
  const change = (isChanged: boolean, path: string, fields: Partial<Update>) => {
    if (isChanged) changes.push({ path, fields })
  }
  for (const name of Object.keys(sent) as Field[])
    change(before[name] !== info[name], paths[name] ?? name, sent[name](info))
  // Notes name people by their place among the mentions: both go together, for somebody else may have changed them.
  const areNotesChanged = before.notes !== info.notes || !areEqual(before.mentions, info.mentions)
  change(areNotesChanged, 'notes', { notes: nullIfEmpty(info.notes) })
  change(areNotesChanged, 'mentions', mentionsChange(before.mentions, info.mentions))
  const sharedWith = taggedAthletes(info)
  change(!areEqual(before.sharedWith, sharedWith), 'sharedWith', {
    sharedWith,
    // Whom an earlier try has added, though its answer was lost, may have to go again.
    knownSharedWith: [...new Set([...(info.before ?? before).sharedWith, ...before.sharedWith])],
  })
  change(info.addedGroups.length > 0, 'addGroups', { addGroups: [...info.addedGroups] })
  change(info.removedGroups.length > 0, 'removeGroups', { removeGroups: [...info.removedGroups] })

  const update = Object.assign({}, ...changes.map(({ fields }) => fields)) as Update
  return { ...update, id: before.id, updateMask: { paths: changes.map(({ path }) => path) } }
}

/** Finds workouts of the same kind, whose results can be compared. */
export function whereLike(workout: CoreWorkout): MessageInitShape<typeof ListWorkoutsRequest_WhereSchema> {
  const { activity, workoutType, activityType, meters, workingSeconds, intervalCount, restSeconds } = workout
  return {
    activity: activityNames[activity],
    workoutType: workoutTypes[workoutType],
    activityType: activityType && activityTypes[activityType],
    ...(isDistance(workoutType) ? { meters: meters ?? 0 } : { workingSeconds: workingSeconds ?? 0 }),
    ...(isInterval(workoutType) && { intervalCount: intervalCount ?? 1, restSeconds: restSeconds ?? 0 }),
  }
}

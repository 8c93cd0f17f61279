import type { MessageInitShape } from '@bufbuild/protobuf'
import type {
  CreateWorkoutRequestSchema,
  ListWorkoutsRequest_WhereSchema,
  UpdateWorkoutRequestSchema,
} from '../../../protocol/gen/halvex/app/v3/workouts_pb'
import { timestampOf } from '../../gateway/wire'
import { listChange, mentionsChange } from '../../lib/listChange'
import { now } from '../../lib/now'
import { nullIfEmpty } from '../../lib/texts'
import { sqlTimezone } from '../../lib/timezone'
import { activityNames } from './activity'
import { type CoreWorkout, generateName, nameOrGenerated } from './workout'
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

export function createRequest(workout: NewWorkout): MessageInitShape<typeof CreateWorkoutRequestSchema> {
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

/** Names what differs from the workout that was there before, and the pictures. A field without a value is cleared. */
export function updateRequest(before: KnownWorkout, info: WorkoutInfo, images: readonly string[]): Update {
  const pictures = listChange(before.images, images)
  const changes: { path: string; fields: Partial<Update> }[] = [
    { path: 'images', fields: { removeImages: pictures.removed, addImages: pictures.added } },
  ]
  const change = (isChanged: boolean, path: string, fields: Partial<Update>) => {
    if (isChanged) changes.push({ path, fields })
  }
  const same = (name: keyof KnownWorkout & keyof WorkoutInfo) => before[name] === info[name]
  const asNumber = (value: number | undefined) => (value === undefined ? undefined : (finite(value) ?? 0))
  const numbers = ['meters', 'workingSeconds', 'strokeRate', 'restSeconds', 'watts', 'intervalCount'] as const
  for (const name of numbers) change(!same(name), name, { [name]: asNumber(info[name]) })
  for (const name of ['location', 'effort', 'workoutSpecId', 'calendarId', 'targetUnits'] as const)
    change(!same(name), name, { [name]: info[name] })

  change(!same('name'), 'name', { name: nameOrGenerated(info) })
  // Notes name people by their place among the mentions: both go together, for somebody else may have changed them.
  const areNotesChanged = !same('notes') || !areEqual(before.mentions, info.mentions)
  change(areNotesChanged, 'notes', { notes: nullIfEmpty(info.notes) })
  change(areNotesChanged, 'mentions', mentionsChange(before.mentions, info.mentions))
  change(!same('activity'), 'activity', { activity: wireActivity.to(info.activity) })
  change(!same('workoutType'), 'workout_type', { workoutType: wireWorkoutType.to(info.workoutType) })
  change(!same('activityType'), 'activityType', {
    activityType: info.activityType && wireActivityType.to(info.activityType),
  })
  change(!same('timestamp'), 'timestamp', { timestamp: timestampOf(info.timestamp ?? now()) })
  change(!same('targetMetric'), 'targetMetric', {
    targetMetric: info.targetMetric === undefined ? undefined : Math.trunc(info.targetMetric),
  })
  const sharedWith = taggedAthletes(info)
  change(!areEqual(before.sharedWith, sharedWith), 'sharedWith', {
    sharedWith,
    // Whom an earlier try has added, though its answer was lost, may have to go again.
    knownSharedWith: [...new Set([...(info.before ?? before).sharedWith, ...before.sharedWith])],
  })
  change(!same('integrationType'), 'clearIntegration', { clearIntegration: true })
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

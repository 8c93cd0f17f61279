import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { type Timestamp, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import {
  Workout_Activity,
  Workout_Type,
  WorkoutSchema,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { levelOf, membershipsOf } from '../rights'
import { addWorkout } from '../services/workouts'
import { validate } from '../validation'

export type Imported = Omit<MessageInitShape<typeof WorkoutSchema>, '$typeName' | 'timestamp'> & {
  readonly uid: number
  readonly timestamp?: Timestamp
  readonly integrationType: Integration_Type
  /** The service's own id of the workout: the same one never comes twice. */
  readonly integrationId: string
}

/** Keeps a workout that a service has sent, shows it in the athlete’s teams, and tells them. */
export function importWorkout(backend: Backend, imported: Imported): void {
  const { tables } = backend
  const { uid, integrationType, integrationId } = imported
  // One that its athlete has changed no longer counts for the service, but still is the same.
  const isKnown = tables.workouts
    .by('uid', uid)
    .some(
      (workout) =>
        workout.integrationId === integrationId &&
        (workout.integrationType ?? integrationType) === integrationType,
    )
  if (isKnown) return
  const teams = membershipsOf(tables, uid)
    .filter(({ role }) => levelOf(role) >= levelOf(MembershipRole.PARENT))
    .flatMap(({ parentId }) => parentId ?? [])
  const workout = create(WorkoutSchema, {
    workoutType: Workout_Type.SINGLE_DISTANCE,
    sharedWith: [uid],
    timestamp: timestampFromMs(now()),
    ...imported,
  })
  // An imported workout has passed none of the checks that requests do.
  validate(WorkoutSchema, workout)
  const { id, name } = addWorkout(tables, workout, teams)
  notify(backend, [uid], {
    type: Notification_Type.WORKOUT_SHARE,
    groupId: teams[0],
    title: 'New Workout',
    body: name,
    data: { case: 'workoutShare', value: { workoutShareId: id, workoutId: id } },
  })
}

/** The workout that each service has of an athlete's day. */
const latest = {
  [Integration_Type.GARMIN]: {
    name: 'Run along the river',
    activity: Workout_Activity.RUNNING,
    meters: 6214.6,
    workingSeconds: 1893.2,
    avgHeartRate: 148,
  },
  [Integration_Type.CONCEPT2]: {
    name: '5000 m on the machine',
    activity: Workout_Activity.ROWING_MACHINE,
    meters: 5000,
    workingSeconds: 1204.3,
    strokeRate: 24,
  },
}

/** Gives an athlete the workout that a newly connected service has of today. */
export function importLatest(backend: Backend, uid: number, type: keyof typeof latest): void {
  const integrationId = `${Integration_Type[type]} ${new Date(now()).toISOString().slice(0, 10)}`
  importWorkout(backend, { ...latest[type], uid, integrationType: type, integrationId })
}

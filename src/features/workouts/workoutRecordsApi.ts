import { Integration_Type } from '../../../protocol/gen/halvex/app/v3/integration_type_pb'
import {
  type GroupWorkout as GroupWorkoutMessage,
  Workout_Activity,
  Workout_ActivityDetailsFormat,
  Workout_ActivityType,
  type Workout_Remark,
  Workout_Type,
  type Workout as WorkoutMessage,
  type WorkoutSpec as WorkoutSpecMessage,
} from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { timeFrom, UnreadableRecord, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { dateIn } from '../../lib/dateIn'
import { activityNames, type WorkoutActivity } from './activity'
import type { IntegrationType } from './integrationType'
import type { GroupWorkout, Remark, Workout, WorkoutActivityDetailsFormat, WorkoutSpec } from './workout'
import type { ActivityType, WorkoutType } from './workoutTypes'

// The records that several services of the gateway send: workouts also come with posts and calendar entries.

export const wireWorkoutType = wireEnum<WorkoutType>({
  singleDistance: Workout_Type.SINGLE_DISTANCE,
  singleTime: Workout_Type.SINGLE_TIME,
  intervalsDistance: Workout_Type.INTERVALS_DISTANCE,
  intervalsTime: Workout_Type.INTERVALS_TIME,
})

export const wireActivity = wireEnum<WorkoutActivity>({
  rowingMachine: Workout_Activity.ROWING_MACHINE,
  rowingOnWater: Workout_Activity.ROWING_ON_WATER,
  running: Workout_Activity.RUNNING,
  cycling: Workout_Activity.CYCLING,
  swimming: Workout_Activity.SWIMMING,
  lifting: Workout_Activity.LIFTING,
  skiing: Workout_Activity.SKIING,
  mobility: Workout_Activity.MOBILITY,
  other: Workout_Activity.OTHER,
})

export const wireActivityType = wireEnum<ActivityType>({
  freestyle: Workout_ActivityType.FREESTYLE,
  backstroke: Workout_ActivityType.BACKSTROKE,
  breaststroke: Workout_ActivityType.BREASTSTROKE,
  butterfly: Workout_ActivityType.BUTTERFLY,
  im: Workout_ActivityType.IM,
  choice: Workout_ActivityType.CHOICE,
  mixed: Workout_ActivityType.MIXED,
  dive: Workout_ActivityType.DIVE,
})

export const wireIntegrationType = wireEnum<IntegrationType>({
  garmin: Integration_Type.GARMIN,
  concept2: Integration_Type.CONCEPT2,
  appleHealth: Integration_Type.APPLEHEALTH,
})

const wireDetailsFormat = wireEnum<WorkoutActivityDetailsFormat>({
  formatGarminJson: Workout_ActivityDetailsFormat.GARMIN_JSON,
  formatGarminFitFile: Workout_ActivityDetailsFormat.GARMIN_FIT_FILE,
  formatAppleHealthJson: Workout_ActivityDetailsFormat.APPLE_HEALTH_JSON,
})

export function activityFromName(name: string | undefined): WorkoutActivity {
  const found = Object.entries(activityNames).find(([, each]) => each === name)
  if (!found) throw new UnreadableRecord(`Unknown activity: ${name}`)
  return found[0] as WorkoutActivity
}

export const workoutFrom = (message: WorkoutMessage): Complete<Workout> => ({
  id: message.id ?? 0,
  uid: message.uid ?? 0,
  timestamp: timeFrom(message.timestamp) ?? 0,
  date: dateIn(message.timezone, timeFrom(message.timestamp) ?? 0),
  name: message.name ?? '',
  activity: wireActivity.need(message.activity, 'activity'),
  workoutType: wireWorkoutType.need(message.workoutType, 'workout type'),
  activityType: wireActivityType.from(message.activityType),
  meters: message.meters,
  workingSeconds: message.workingSeconds,
  intervalCount: message.intervalCount,
  restSeconds: message.restSeconds,
  data: message.data,
  strokeRate: message.strokeRate,
  watts: message.watts,
  effort: message.effort,
  trainingLoad: message.trainingLoad ?? 0,
  workoutSpecId: message.workoutSpecId,
  calendarId: message.calendarId,
  location: message.location,
  notes: message.notes,
  images: message.images,
  targetMetric: message.targetMetric,
  targetUnits: message.targetUnits,
  mentions: message.mentions,
  avgHeartRate: message.avgHeartRate,
  maxHeartRate: message.maxHeartRate,
  endHeartRate: message.endHeartRate,
  totalCalories: message.totalCalories,
  points: message.points ?? 0,
  sharedWith: message.sharedWith,
  campaignId: message.campaignId,
  parentId: message.parentId,
  recordedBy: message.recordedBy,
  remark: message.remark && remarkFrom(message.remark),
  integrationId: message.integrationId,
  integrationType: wireIntegrationType.from(message.integrationType),
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
  activityDetailsFormat: wireDetailsFormat.from(message.activityDetailsFormat),
  activityDetailsUrl: message.activityDetailsUrl,
  idempotencyKey: message.idempotencyKey,
})

const remarkFrom = ({ uid = 0, notes, mentions, images }: Workout_Remark): Complete<Remark> => ({
  uid,
  notes,
  mentions,
  images,
})

/** The gateway holds the whole distance or time of all intervals together, the record that of one. */
export function workoutSpecFrom(message: WorkoutSpecMessage): Complete<Omit<WorkoutSpec, 'activityType'>> {
  const { meters = 0, workingSeconds = 0, intervalCount = 0 } = message
  const workoutType = wireWorkoutType.need(message.workoutType, 'workout type')
  const shareOf = (total: number, type: WorkoutType) =>
    type === workoutType && intervalCount >= 1 ? total / intervalCount : total
  return {
    id: message.id ?? 0,
    parentId: message.parentId,
    uid: message.uid ?? 0,
    isTest: message.isTest ?? false,
    name: message.name ?? '',
    activity: wireActivity.need(message.activity, 'activity'),
    workoutType,
    meters: shareOf(meters, 'intervalsDistance'),
    workingSeconds: shareOf(workingSeconds, 'intervalsTime'),
    intervalCount,
    restSeconds: message.restSeconds ?? 0,
    powerGoal: message.powerGoal,
    effort: message.effort,
    groupId: message.groupId ?? 0,
    createdAt: timeFrom(message.createdAt) ?? 0,
    updatedAt: timeFrom(message.updatedAt) ?? 0,
  }
}

export const groupWorkoutFrom = (message: GroupWorkoutMessage): Complete<GroupWorkout> => ({
  id: message.id ?? 0,
  uid: message.uid ?? 0,
  workoutId: message.workoutId ?? 0,
  groupId: message.groupId ?? 0,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

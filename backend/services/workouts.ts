import { clone, create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { type Workout, WorkoutSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { type UpdateWorkoutRequest, Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { levelOf, membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { trainingLoadOf } from '../training/loads'
import { hideWorkout, shareWorkout, visibleWorkouts } from '../training/sharing'
import { statistics } from '../training/statistics'
import { masked } from '../updates'

function save(tables: Tables, workout: Workout): Workout {
  if (!workout.activity || !workout.workoutType)
    throw refuse('A workout needs an activity and a type.', Code.InvalidArgument)
  for (const name of ['meters', 'workingSeconds', 'intervalCount', 'restSeconds', 'watts'] as const)
    if (!((workout[name] ?? 0) >= 0)) throw refuse(`“${name}” can’t be negative.`, Code.InvalidArgument)
  const saved = { ...workout, trainingLoad: trainingLoadOf(workout), updatedAt: timestampFromMs(now()) }
  tables.workouts.put(saved.id ?? 0, saved)
  return saved
}

/** As it is stored: with the points that it has earned in the meantime. */
const stored = ({ workouts }: Tables, workout: Workout) => workouts.get(workout.id ?? 0) ?? workout

/** Keeps a new workout, and shows it in those of the teams that its athlete belongs to. */
export function addWorkout(tables: Tables, workout: Workout, groupIds: readonly number[]): Workout {
  const createdAt = timestampFromMs(now())
  const saved = save(tables, { ...workout, id: tables.workouts.nextId(), createdAt })
  shareWorkout(tables, saved, groupIds)
  return stored(tables, saved)
}

/** Gives the others who took part workouts of their own, shown in the same teams. */
function addForOthers(tables: Tables, parent: Workout, uids: readonly number[], groupIds: readonly number[]) {
  for (const uid of uids) {
    const workout = clone(WorkoutSchema, parent)
    // How it felt is for each to say.
    for (const field of ['effort', 'notes', 'idempotencyKey', 'campaignId', 'points'] as const)
      delete workout[field]
    addWorkout(tables, { ...workout, uid, parentId: parent.id, mentions: [], images: [] }, groupIds)
  }
}

/**
 * Athletes log what they did, also together: then each has a workout of their own, and all name the first one as their
 * parent. A workout belongs to its athlete; whoever took part or wrote it down may correct it, and captains and coaches
 * can take it away.
 */
export const workouts = service(Workouts, (backend) => {
  const { tables } = backend

  function find(id: number | undefined) {
    const workout = tables.workouts.get(id ?? 0)
    if (!workout) throw refuse('This workout no longer exists.', Code.NotFound)
    return workout
  }

  return {
    ...statistics(backend),

    createWorkout({ groupIds, groupId, uid = 0, sharedWith, ...fields }, caller) {
      const teams = [...new Set([...groupIds, ...(groupId ? [groupId] : [])])]
      for (const team of teams) requireRole(tables, caller, team, MembershipRole.PARENT)
      const owner = uid || caller.uid
      const others = [...new Set(sharedWith)].filter((one) => one !== owner)
      for (const one of [owner, ...others]) requireTeammate(tables, caller, one)

      const workout = create(WorkoutSchema, {
        timestamp: timestampFromMs(now()),
        ...withoutTypeName(fields),
        uid: owner,
        sharedWith,
        recordedBy: caller.uid,
        lastModifiedByUid: caller.uid,
      })
      const saved = addWorkout(tables, workout, teams)
      addForOthers(tables, saved, others, teams)
      tell(backend, caller, saved, [owner, ...others], 'Logged a workout with you')
      tell(backend, caller, saved, saved.mentions, 'Mentioned you in a workout')
      return saved
    },

    updateWorkout(request, caller) {
      const before = find(request.id)
      if (!mayEdit(before, caller)) throw refuse('Only those who took part can change this workout.')
      for (const team of request.addGroups) requireRole(tables, caller, team, MembershipRole.PARENT)
      const others = request.sharedWith.filter(
        (uid) => !before.sharedWith.includes(uid) && uid !== before.uid,
      )
      for (const uid of others) requireTeammate(tables, caller, uid)

      const workout = save(tables, { ...changed(before, request), lastModifiedByUid: caller.uid })
      const has = (path: string) => request.updateMask?.paths.includes(path)
      if (has('removeGroups')) hideWorkout(tables, workout.id, request.removeGroups)
      if (has('addGroups')) shareWorkout(tables, workout, request.addGroups)
      if (has('sharedWith')) addForOthers(tables, workout, others, groupsOf(tables, workout.id))
      const mentioned = workout.mentions.filter((uid) => !before.mentions.includes(uid))
      tell(backend, caller, workout, mentioned, 'Mentioned you in a workout')
      return stored(tables, workout)
    },

    getWorkout({ id, groupWorkoutId }, caller) {
      const workout = find(id ?? tables.groupWorkouts.get(groupWorkoutId ?? 0)?.workoutId)
      if (!visibleWorkouts(tables, caller.uid)(workout)) throw refuse('This workout isn’t shown to you.')
      return workout
    },

    batchGetWorkouts({ groupWorkoutIds }, caller) {
      const ids = groupWorkoutIds.map((id) => tables.groupWorkouts.get(id)?.workoutId ?? 0)
      const found = [...new Set(ids)].flatMap((id) => tables.workouts.get(id) ?? [])
      return { workouts: found.filter(visibleWorkouts(tables, caller.uid)) }
    },

    deleteWorkout({ id }, caller) {
      const workout = find(id)
      if (!mayEdit(workout, caller) && !leads(tables, caller, workout))
        throw refuse('Only those who took part can delete this workout.')
      hideWorkout(tables, workout.id)
      tables.workouts.delete(workout.id ?? 0)
      // The others keep theirs, and one of them comes first now.
      const [first, ...others] = tables.workouts.all().filter(({ parentId }) => parentId === workout.id)
      if (first) tables.workouts.put(first.id ?? 0, { ...first, parentId: undefined })
      for (const other of others) tables.workouts.put(other.id ?? 0, { ...other, parentId: first?.id })
      return {}
    },
  }
})

const groupsOf = ({ groupWorkouts }: Tables, id: number | undefined) =>
  groupWorkouts.all().flatMap(({ workoutId, groupId }) => (workoutId === id && groupId ? groupId : []))

function withoutTypeName<Fields extends { readonly $typeName: string; readonly $unknown?: unknown }>(
  fields: Fields,
) {
  const { $typeName, $unknown, ...rest } = fields
  return rest
}

const mayEdit = ({ uid, recordedBy, sharedWith }: Workout, caller: Caller) =>
  [uid, recordedBy, ...sharedWith].includes(caller.uid)

/** The teams that both belong to, by the memberships of the caller. */
const commonTeams = (tables: Tables, caller: Caller, uid: number | undefined) =>
  tables.groups.all().flatMap(({ id }) => {
    const membership = membershipIn(tables, caller.uid, id)
    return membership && membershipIn(tables, uid ?? 0, id) ? [membership] : []
  })

const leads = (tables: Tables, caller: Caller, { uid }: Workout) =>
  commonTeams(tables, caller, uid).some(({ role }) => levelOf(role) >= levelOf(MembershipRole.CAPTAIN))

function requireTeammate(tables: Tables, caller: Caller, uid: number) {
  if (uid !== caller.uid && commonTeams(tables, caller, uid).length === 0)
    throw refuse('You can only log workouts for people of your teams.')
}

/** The fields that an update sets or clears by their own names. */
const fields = [
  'timestamp',
  'name',
  'meters',
  'workingSeconds',
  'strokeRate',
  'watts',
  'effort',
  'location',
  'notes',
  'intervalCount',
  'restSeconds',
  'targetMetric',
  'targetUnits',
  'avgHeartRate',
  'maxHeartRate',
  'endHeartRate',
  'totalCalories',
  'workoutSpecId',
  'calendarId',
  'activity',
  'workoutType',
  'activityType',
  'sharedWith',
]
const lists = ['images', 'mentions', 'clearIntegration', 'addGroups', 'removeGroups']

function changed(before: Workout, request: UpdateWorkoutRequest): Workout {
  const paths = (request.updateMask?.paths ?? []).map((path) =>
    path === 'workout_type' ? 'workoutType' : path,
  )
  const workout = masked(
    WorkoutSchema,
    before,
    { ...request, updateMask: request.updateMask && { ...request.updateMask, paths: without(paths, lists) } },
    fields,
  )
  if (paths.includes('images'))
    workout.images = [...without(workout.images, request.removeImages), ...request.addImages]
  if (paths.includes('mentions'))
    workout.mentions = [...without(workout.mentions, request.removeMentions), ...request.addMentions]
  // On another day it earns its points anew.
  if (paths.includes('timestamp')) workout.campaignId = workout.points = undefined
  if (paths.includes('clearIntegration')) {
    workout.integrationType = undefined
    workout.integrationId = undefined
  }
  return workout
}

const without = <Item>(items: readonly Item[], gone: readonly Item[]) =>
  items.filter((item) => !gone.includes(item))

function tell(
  backend: Backend,
  { uid: senderId }: Caller,
  { id: workoutId, name, mentions }: Workout,
  uids: readonly number[],
  what: string,
) {
  const groupId = groupsOf(backend.tables, workoutId)[0]
  notify(backend, uids, {
    type: Notification_Type.WORKOUT,
    groupId,
    senderId,
    parentId: workoutId,
    body: name ? `${what}: ${name}` : what,
    data: { case: 'workout', value: { workoutId, mentions } },
  })
}

import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import {
  type Workout,
  Workout_RemarkSchema,
  WorkoutSchema,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { now } from '../../src/lib/now'
import { targetWatts } from '../../src/lib/power'
import type { Backend } from '../backend'
import { timeOf } from '../dates'
import { notify } from '../notify'
import { commonTeams, isCoach, levelOf, membershipIn, membershipsOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { paceReferenceOf } from '../training/benchmarks'
import { changed } from '../training/changes'
import { trainingLoadOf } from '../training/loads'
import { removeWorkout } from '../training/removal'
import { datePosts, hideWorkout, shareWorkout, teamsOf, tookPart, visibleWorkouts } from '../training/sharing'
import { shownIn } from '../training/shownTraining'
import { statistics } from '../training/statistics'
import { doneTogether, firstIdOf } from '../training/together'

const { CAPTAIN, PARENT } = MembershipRole

const isAtLeast = (role: MembershipRole | undefined, least: MembershipRole) => levelOf(role) >= levelOf(least)

function save(tables: Tables, workout: Workout): Workout {
  if (!workout.activity || !workout.workoutType)
    throw refuse('A workout needs an activity and a type.', Code.InvalidArgument)
  const { uid, lastModifiedByUid = uid, calendarId, timestamp } = workout
  const event = tables.calendarEntries.get(calendarId ?? 0)
  // It is a result of an event only among those whose event that is.
  const isForEvent = [uid, lastModifiedByUid].every(
    (one) => !event || membershipIn(tables, one, event.groupId),
  )
  const saved = {
    ...workout,
    // A phone or watch whose clock is wrong would keep it above everything for days, or years.
    timestamp: timeOf(timestamp) > now() ? timestampFromMs(now()) : timestamp,
    calendarId: isForEvent ? calendarId : undefined,
    trainingLoad: trainingLoadOf(workout),
    updatedAt: timestampFromMs(now()),
  }
  tables.workouts.put(saved.id ?? 0, saved)
  return saved
}

/** A workout as it is stored: with the points that it has earned in the meantime. */
const stored = ({ workouts }: Tables, workout: Workout) => workouts.get(workout.id ?? 0) ?? workout

/** Keeps a new workout, and shows it in those of the teams that its athlete belongs to. */
export function addWorkout(tables: Tables, workout: Workout, groupIds: readonly number[]): Workout {
  const createdAt = timestampFromMs(now())
  // The day that it counts for is that of the athlete's clocks.
  const timezone = workout.timezone || timezoneOf(tables, workout.uid)
  const saved = save(tables, { ...workout, id: tables.workouts.nextId(), createdAt, timezone })
  shareWorkout(tables, saved, groupIds)
  return stored(tables, saved)
}

/** The time zone in which somebody was last, or else that of their team. */
function timezoneOf(tables: Tables, uid: number | undefined) {
  const last = [
    tables.workouts.by('uid', uid).at(-1),
    tables.journalResponses.by('uid', uid).at(-1),
  ].toSorted((one, other) => timeOf(other?.createdAt) - timeOf(one?.createdAt))
  const teams = membershipsOf(tables, uid).map(({ parentId }) => tables.groups.get(parentId ?? 0))
  return [...last, ...teams].map((each) => each?.timezone).find(Boolean)
}

/**
 * What somebody says and shows of a workout that they only write down for others stays theirs, on each of its cards. How
 * it felt the athletes say.
 */
function asRemark({ notes, mentions, images }: Pick<Workout, 'notes' | 'mentions' | 'images'>, uid: number) {
  const hasSaid = notes || images.length > 0
  const remark = hasSaid ? create(Workout_RemarkSchema, { uid, notes, mentions, images }) : undefined
  return { effort: undefined, notes: undefined, mentions: [], images: [], remark }
}

/** The fields that are the same for all who trained together. Others are each one's own: effort, pulse, watch. */
const shared = [
  'timestamp',
  'timezone',
  'name',
  'activity',
  'workoutType',
  'activityType',
  'meters',
  'workingSeconds',
  'intervalCount',
  'restSeconds',
  'strokeRate',
  'watts',
  'location',
  'calendarId',
  'workoutSpecId',
  'sharedWith',
  'lastModifiedByUid',
  'remark',
] as const satisfies readonly (keyof Workout)[]

/** The power that a plan asks of somebody, by the best that its team is shown: whoever logs with them sees it. */
function targetOf(tables: Tables, uid: number, workoutSpecId: number | undefined) {
  const plan = tables.workoutSpecs.get(workoutSpecId ?? 0)
  const watts = targetWatts(plan?.powerGoal, paceReferenceOf(shownIn(tables, plan?.groupId, uid)))
  return watts > 0 ? { targetMetric: watts, targetUnits: 'watts' } : {}
}

/**
 * Gives people who took part, too, workouts of their own, shown in the same teams, and returns them. All who did it
 * together know of each other.
 */
function addFor(tables: Tables, people: readonly number[], workout: Workout, groupIds: readonly number[]) {
  const known = doneTogether(tables, workout)
  const { sharedWith, lastModifiedByUid: recordedBy } = workout
  for (const other of known)
    if (other.id !== workout.id) tables.workouts.put(other.id ?? 0, { ...other, sharedWith })
  const others = people.filter((uid) => !known.some((each) => each.uid === uid))
  return others.map((uid) => {
    const place = { uid, parentId: firstIdOf(workout), recordedBy }
    const own = create(WorkoutSchema, { ...place, ...targetOf(tables, uid, workout.workoutSpecId) })
    for (const field of shared) Object.assign(own, { [field]: workout[field] })
    return addWorkout(tables, own, groupIds)
  })
}

/**
 * Athletes log what they did, also together: then each has a workout of their own. It belongs to its athlete; whoever
 * took part may correct it, and whoever wrote it down, captains and coaches can take it away.
 */
export const workouts = service(Workouts, (backend) => {
  const { tables } = backend

  function find(id: number | undefined) {
    const workout = tables.workouts.get(id ?? 0)
    if (!workout) throw refuse('This workout no longer exists.', Code.NotFound)
    return workout
  }

  const tellAthlete = (workout: Workout, caller: Caller) =>
    tell(backend, caller, workout, [workout.uid ?? 0], 'Logged a workout with you')

  return {
    ...statistics(backend),

    createWorkout({ groupIds, groupId, uid = 0, ...fields }, caller) {
      const teams = [...new Set([...groupIds, ...(groupId ? [groupId] : [])])]
      const sharedWith = [...new Set(fields.sharedWith)]
      for (const team of teams) requireRole(tables, caller, team, PARENT)
      const owner = uid || caller.uid
      for (const one of [owner, ...sharedWith]) requireTeammate(tables, caller, one)

      const workout = create(WorkoutSchema, {
        timestamp: timestampFromMs(now()),
        ...withoutTypeName(fields),
        ...(owner !== caller.uid && asRemark(fields, caller.uid)),
        uid: owner,
        sharedWith,
        recordedBy: caller.uid,
        lastModifiedByUid: caller.uid,
      })
      const saved = addWorkout(tables, workout, teams)
      for (const one of [saved, ...addFor(tables, sharedWith, saved, teams)]) tellAthlete(one, caller)
      tell(backend, caller, saved, fields.mentions, 'Mentioned you in a workout')
      return saved
    },

    updateWorkout(request, caller) {
      const before = find(request.id)
      if (!tookPart(tables, before, caller.uid))
        throw refuse('Only those who took part can change this workout.')
      for (const team of request.addGroups) requireRole(tables, caller, team, PARENT)
      const has = (path: string) => request.updateMask?.paths.includes(path)
      // Others may have added people since the change began, and nobody has deleted theirs to get it back.
      const known = [...request.knownSharedWith, ...before.sharedWith]
      const others = has('sharedWith') ? without([...new Set(request.sharedWith)], known) : []
      const gone = has('sharedWith') ? without(request.knownSharedWith, request.sharedWith) : []
      for (const uid of [before.uid ?? 0, ...others]) requireTeammate(tables, caller, uid)
      leaveFormerTeams(tables, before)
      const wroteDown = ({ uid = 0, recordedBy }: Workout) =>
        gone.includes(uid) && recordedBy === caller.uid && mayLogFor(tables, caller, uid)
      if (gone.length > 0)
        removeWorkout(tables, before, (other) => other.id !== before.id && wroteDown(other))

      const current = find(request.id)
      const workout = save(tables, {
        ...changed(current, request),
        sharedWith: [...current.sharedWith, ...others],
        lastModifiedByUid: caller.uid,
      })
      if (has('removeGroups')) hideWorkout(tables, workout.id, request.removeGroups)
      if (has('addGroups')) shareWorkout(tables, workout, request.addGroups)
      if (has('timestamp')) datePosts(tables, workout)
      for (const one of addFor(tables, others, workout, teamsOf(tables, workout.id))) tellAthlete(one, caller)
      const mentioned = without(workout.mentions, before.mentions)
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

    deleteWorkout({ id, forAll = false }, caller) {
      const workout = find(id)
      const isTheirs = workout.uid === caller.uid
      const teams = teamsOf(tables, id)
      // Coaches look after all that their athletes do, captains after what their team is shown.
      const leads = commonTeams(tables, caller.uid, workout.uid).some(
        ({ role, parentId = 0 }) => isCoach(role) || (isAtLeast(role, CAPTAIN) && teams.includes(parentId)),
      )
      const wroteIt = workout.recordedBy === caller.uid && mayLogFor(tables, caller, workout.uid)
      const mayDelete = isTheirs || leads || wroteIt
      if (!mayDelete && formerTeams(tables, caller, workout).length === 0)
        throw refuse(
          'Only its athlete, whoever wrote it down and who leads the team can delete this workout.',
        )
      if (forAll && workout.recordedBy !== caller.uid)
        throw refuse('Only whoever wrote it down can delete this workout for all.')
      // Those who have left keep theirs, and the team that they have left shows it no longer.
      for (const each of forAll ? doneTogether(tables, workout) : [workout])
        hideWorkout(tables, each.id, formerTeams(tables, caller, each))
      removeWorkout(tables, workout, (each) =>
        each.id === id ? mayDelete : forAll && mayLogFor(tables, caller, each.uid),
      )
      return {}
    },
  }
})

function withoutTypeName<Fields extends { readonly $typeName: string; readonly $unknown?: unknown }>(
  fields: Fields,
) {
  const { $typeName, $unknown, ...rest } = fields
  return rest
}

/** Everybody logs what they did themselves, and all but supporters what others in their teams did. */
const mayLogFor = (tables: Tables, caller: Caller, uid: number | undefined) =>
  uid === caller.uid || commonTeams(tables, caller.uid, uid).some(({ role }) => isAtLeast(role, PARENT))

function requireTeammate(tables: Tables, caller: Caller, uid: number) {
  if (!mayLogFor(tables, caller, uid)) throw refuse('You can only log workouts for people of your teams.')
}

/** Takes a changed workout from teams that its athlete has left: what these still show of them stays as it was. */
function leaveFormerTeams(tables: Tables, { id, uid }: Workout) {
  const former = teamsOf(tables, id).filter((team) => !membershipIn(tables, uid, team))
  if (former.length > 0) hideWorkout(tables, id, former)
}

/** The teams that still show what somebody did who has left them, and in which the caller may take it out. */
const formerTeams = (tables: Tables, caller: Caller, { id, uid, recordedBy }: Workout) =>
  teamsOf(tables, id).filter((team) => {
    const least = recordedBy === caller.uid ? PARENT : CAPTAIN
    return !membershipIn(tables, uid, team) && isAtLeast(membershipIn(tables, caller.uid, team)?.role, least)
  })

const without = <Item>(items: readonly Item[], gone: readonly Item[]) =>
  items.filter((item) => !gone.includes(item))

/** Tells those who may see a workout, each in a team of theirs that is shown it. */
function tell(
  backend: Backend,
  { uid: senderId }: Caller,
  workout: Workout,
  uids: readonly number[],
  what: string,
) {
  const { tables } = backend
  const { id: workoutId, name, mentions } = workout
  const teams = teamsOf(tables, workoutId)
  for (const uid of uids)
    if (visibleWorkouts(tables, uid)(workout))
      notify(backend, [uid], {
        type: Notification_Type.WORKOUT,
        groupId: teams.find((team) => membershipIn(tables, uid, team)),
        senderId,
        parentId: workoutId,
        body: name ? `${what}: ${name}` : what,
        data: { case: 'workout', value: { workoutId, mentions } },
      })
}

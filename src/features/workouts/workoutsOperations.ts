import { createAction } from '@reduxjs/toolkit'
import { now } from '../../lib/now'
import { ifNotFound } from '../../store/failures'
import { load, operation } from '../../store/operation'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { uploadedUrls } from '../files/filesSelectors'
import { noTeam } from '../groups/group'
import { selectedTeam } from '../groups/groupsSelectors'
import { currentRange } from '../timeSeries/timeSeries'
import { ListUsers, signedIn } from '../users/usersOperations'
import type { PastResultsOrder, PastResultsTab } from './pastResults'
import { trainingOf } from './together'
import { type GroupWorkout, namesIn, type Workout } from './workout'
import type { KnownWorkout, WorkoutInfo } from './workoutInfo'
import { type ActivitiesList, activitiesKey, type PastResults, pastResultsKey } from './workoutLists'

/** Workouts that another feature was sent with its own records: with a post, or a calendar entry. */
export const AddWorkouts = createAction<{
  readonly workouts: readonly Workout[]
  readonly groupWorkouts?: readonly GroupWorkout[]
}>('AddWorkouts')

/** Orders a table of past results. */
export const SetSortByPastResultsTableColumn = createAction<
  PastResultsOrder & { readonly tab: PastResultsTab }
>('SetSortByPastResultsTableColumn')

interface CreateWorkoutArgs {
  readonly info: WorkoutInfo
  /** A UUID, the same when the same workout is sent once more: it is kept only once. */
  readonly idempotencyKey: string
}

/** Logs a workout. Its pictures have to be uploaded: forms leave that to `EnqueueOperation`. */
export const CreateWorkout = operation(
  'CreateWorkout',
  async ({ info, idempotencyKey }: CreateWorkoutArgs, { state, services, dispatch }) => {
    const { id: uid } = signedIn(state)
    const images = uploadedUrls(state, info.images)
    const workout = await services.workouts.createWorkout({ info, images, uid, idempotencyKey })
    const groupId = state.groups.selectedGroup
    if (groupId === undefined || !info.groups.includes(groupId)) return { workout }
    // The workout is saved, whether these can be loaded or not.
    const { id: workoutId } = workout
    const [announcement, groupWorkout] = await Promise.all([
      dispatch(GetAnnouncement({ workoutId })),
      dispatch(GetGroupWorkout({ workoutId })),
    ])
    return {
      workout,
      announcement: GetAnnouncement.fulfilled.match(announcement) ? announcement.payload : undefined,
      groupWorkout: GetGroupWorkout.fulfilled.match(groupWorkout) ? groupWorkout.payload : undefined,
    }
  },
)

interface UpdateWorkoutArgs {
  readonly before: KnownWorkout
  readonly info: WorkoutInfo
  /** The same for every try of the same change. */
  readonly submissionId?: string
}

/** Saves what was changed in a workout since its form began with `before`, under the same condition. */
export const UpdateWorkout = operation(
  'UpdateWorkout',
  ({ before, info, submissionId }: UpdateWorkoutArgs, { state, services }) =>
    services.workouts.updateWorkout(before, info, uploadedUrls(state, info.images), submissionId),
)

interface DeleteWorkoutArgs {
  readonly workoutId: number
  /** Also those of all who did it together: whoever wrote it down may do so. */
  readonly isForAll?: boolean
}

/** Returns the ids of those that are gone. */
export const DeleteWorkout = operation(
  'DeleteWorkout',
  async ({ workoutId, isForAll }: DeleteWorkoutArgs, { state, services, getState }) => {
    const deletion = services.workouts.deleteWorkout(workoutId, state.groups.selectedGroup, isForAll)
    // Where this one is gone, the others may still be there.
    await (isForAll ? deletion : deletion.catch(ifNotFound))
    const all = isForAll ? trainingOf(getState().workouts.workouts, workoutId) : []
    const other = all.find(({ id }) => id !== workoutId)
    // A gateway that knows only how to delete one leaves the others there.
    const isLeft = other && (await services.workouts.getWorkout({ id: other.id }).catch(() => undefined))
    return isLeft ? [workoutId] : [...new Set([workoutId, ...all.map(({ id }) => id)])]
  },
  { failure: 'dialog' },
)

type WhichWorkout = { readonly workoutId: number } | { readonly groupWorkoutId: number }

/** Loads one workout and the people in it. */
export const GetWorkout = load(
  'GetWorkout',
  async (which: WhichWorkout, { services, dispatch }) => {
    const workout = await services.workouts.getWorkout('workoutId' in which ? { id: which.workoutId } : which)
    void dispatch(ListUsers({ userIds: namesIn([workout]) }))
    return workout
  },
  { pendingId: (which) => `GetWorkout-${Object.entries(which).join()}` },
)

interface ListWorkoutsArgs {
  readonly uid: number
  /** Begins with the newest; otherwise the page after those that are loaded comes. */
  readonly refresh: boolean
}

export const ListWorkouts = load(
  'ListWorkouts',
  async ({ uid, refresh }: ListWorkoutsArgs, { state, services, dispatch }) => {
    const pageToken = refresh ? undefined : state.workouts.userWorkouts[uid]?.nextPageToken
    const page = await services.workouts.listWorkouts(uid, pageToken)
    void dispatch(ListUsers({ userIds: namesIn(page.workouts) }))
    return page
  },
  {
    pendingId: ({ uid, refresh }) => `${refresh ? 'ListWorkouts' : 'ListMoreWorkouts'}-${uid}`,
  },
)

interface GetWorkoutActivitiesArgs extends ActivitiesList {
  /** The page after those that are loaded; otherwise the first. */
  readonly loadMore: boolean
}

/** Loads what somebody trained in a period. */
export const GetWorkoutActivities = load(
  'GetWorkoutActivities',
  async ({ loadMore, ...list }: GetWorkoutActivitiesArgs, { state, services }) => {
    const groupId = state.groups.selectedGroup
    const loaded = state.workouts.teams[groupId ?? noTeam]?.activities[activitiesKey(list)]
    const pageToken = loadMore ? loaded?.nextPageToken : undefined
    return { ...(await services.workouts.listActivities({ ...list, groupId, pageToken })), groupId }
  },
  {
    pendingId: ({ loadMore, ...list }) =>
      `${loadMore ? 'GetMoreWorkoutActivities' : 'GetWorkoutActivities'}-${activitiesKey(list)}`,
    scope: 'team',
  },
)

/** Loads how the team, or one of its athletes, did in workouts of the same kind. */
export const ListPastWorkoutResults = load(
  'ListPastWorkoutResults',
  async ({ workout, uid }: PastResults, { state, services, dispatch }) => {
    const groupId = state.groups.selectedGroup
    const page = await services.workouts.listWorkoutResults(workout, groupId, uid)
    await dispatch(ListUsers({ userIds: namesIn(page.workouts) }))
    return { ...page, groupId }
  },
  { pendingId: (results) => `ListWorkoutResults-${pastResultsKey(results)}`, scope: 'team' },
)

interface OfCalendarEntry {
  readonly calendarId: number
  readonly groupId: number
}

/** Loads what was logged for a calendar entry. */
export const ListCalendarWorkoutResults = load(
  'ListCalendarWorkoutResults',
  ({ calendarId, groupId }: OfCalendarEntry, { services }) =>
    services.workouts.listCalendarWorkoutResults(calendarId, groupId),
  { pendingId: ({ calendarId }) => `ListCalendarWorkoutResults-${calendarId}` },
)

/** Loads what to compare it with. */
export const ListCalendarComparisons = load(
  'ListCalendarComparisons',
  ({ calendarId, groupId }: OfCalendarEntry, { services }) =>
    services.workouts.listCalendarComparisons(calendarId, groupId),
  { pendingId: ({ calendarId }) => `ListCalendarComparisons-${calendarId}` },
)

/** Loads everybody's benchmarks. */
export const ListGroupBenchmarks = load(
  'ListGroupBenchmarks',
  async (_: undefined, { state, services }) => {
    const groupId = selectedTeam(state)
    return { groupId, users: await services.workouts.listGroupBenchmarks(groupId) }
  },
  { scope: 'team' },
)

interface OfUser {
  readonly userId: number
}

export const GetWorkoutBenchmarks = load(
  'GetWorkoutBenchmarks',
  async ({ userId }: OfUser, { state, services }) => {
    const groupId = selectedTeam(state)
    return { groupId, ...(await services.workouts.getWorkoutBenchmarks(groupId, userId)) }
  },
  { pendingId: ({ userId }) => `GetWorkoutBenchmarks-${userId}`, scope: 'team' },
)

export const GetWorkoutsByBenchmark = load(
  'GetWorkoutsByBenchmark',
  async ({ userId }: OfUser, { state, services }) => {
    const groupId = selectedTeam(state)
    return { groupId, workouts: await services.workouts.getWorkoutsByBenchmark(groupId, userId) }
  },
  { pendingId: ({ userId }) => `GetWorkoutsByBenchmark-${userId}`, scope: 'team' },
)

/** Loads the teams that a workout is shown in. */
export const ListGroupWorkouts = load(
  'ListGroupWorkouts',
  ({ workoutId }: { workoutId: number }, { services }) => services.workouts.listGroupWorkouts(workoutId),
)

/** Loads how a workout is shown in the selected team. */
export const GetGroupWorkout = load(
  'GetGroupWorkout',
  ({ workoutId }: { workoutId: number }, { state, services }) =>
    services.workouts.getGroupWorkout(selectedTeam(state), workoutId),
  { pendingId: ({ workoutId }) => `GetGroupWorkout-${workoutId}` },
)

/** Loads an athlete's daily loads of the last 30 days. */
export const ListLoadManagements = load(
  'ListLoadManagements',
  async ({ userId }: OfUser, { state, services }) => {
    const groupId = selectedTeam(state)
    const range = currentRange('last30Days', now())
    return { groupId, loads: await services.workouts.listLoadManagements(groupId, userId, range) }
  },
  { pendingId: ({ userId }) => `ListLoadManagements-${userId}`, scope: 'team' },
)

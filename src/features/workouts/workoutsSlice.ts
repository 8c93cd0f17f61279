import { createReducer, type Draft } from '@reduxjs/toolkit'
import { type PaginatedItems, withNewest, withPage } from '../../lib/paginatedItems'
import { noTeam } from '../groups/group'
import type { BenchmarkEntry, BenchmarkWorkout, UserBenchmark } from './benchmark'
import type { LoadManagement } from './loadManagement'
import { newestFirst, type PastResultsOrder, type PastResultsTab } from './pastResults'
import type { GroupWorkout, Workout } from './workout'
import { activitiesKey, pastResultsKey } from './workoutLists'
import type { WorkoutsPage } from './workoutsApi'
import {
  AddWorkouts,
  CreateWorkout,
  DeleteWorkout,
  GetGroupWorkout,
  GetWorkout,
  GetWorkoutActivities,
  GetWorkoutBenchmarks,
  GetWorkoutsByBenchmark,
  ListCalendarComparisons,
  ListCalendarWorkoutResults,
  ListGroupBenchmarks,
  ListGroupWorkouts,
  ListLoadManagements,
  ListPastWorkoutResults,
  ListWorkouts,
  SetSortByPastResultsTableColumn,
  UpdateWorkout,
} from './workoutsOperations'

/** Each athlete's last and best workout of the kind that they logged for a calendar entry. */
interface CalendarComparisons {
  readonly lastAttempt: readonly number[]
  readonly personalBest: readonly number[]
}

/** The loaded training of one team. */
export interface TeamTraining {
  /** By user, with the number of their workouts. */
  readonly userBenchmarkEntries: Readonly<
    Record<number, { readonly benchmarks: readonly BenchmarkEntry[]; readonly userWorkoutsCount: number }>
  >
  readonly workoutsByBenchmark: Readonly<Record<number, readonly BenchmarkWorkout[]>>
  readonly userBenchmarks: Readonly<Record<number, UserBenchmark>>
  readonly loadManagements: Readonly<Record<number, readonly LoadManagement[]>>
  /** By `activitiesKey`. */
  readonly activities: Readonly<Record<string, PaginatedItems>>
  /** By `pastResultsKey`. */
  readonly pastResults: Readonly<Record<string, PaginatedItems>>
}

/** Lists hold ids. Those of workouts that were deleted may stay in them: who reads a list skips them. */
export interface WorkoutsState {
  readonly workouts: Readonly<Record<number, Workout>>
  readonly groupWorkouts: Readonly<Record<number, GroupWorkout>>
  readonly userWorkouts: Readonly<Record<number, PaginatedItems>>
  /** The teams that a workout is shown in, as far as they were listed. */
  readonly workoutGroups: Readonly<Record<number, readonly number[]>>
  /** The workouts logged for each calendar entry. */
  readonly calendarResults: Readonly<Record<number, readonly number[]>>
  readonly calendarComparisons: Readonly<Record<number, CalendarComparisons>>
  readonly teams: Readonly<Record<number, TeamTraining>>
  /** How the user last ordered the tables of past results. */
  readonly pastResultsOrder: Readonly<Record<PastResultsTab, PastResultsOrder>>
}

const empty: WorkoutsState = {
  workouts: {},
  groupWorkouts: {},
  userWorkouts: {},
  workoutGroups: {},
  calendarResults: {},
  calendarComparisons: {},
  teams: {},
  pastResultsOrder: { personal: newestFirst, team: newestFirst },
}

const nothingLoaded: TeamTraining = {
  userBenchmarkEntries: {},
  workoutsByBenchmark: {},
  userBenchmarks: {},
  loadManagements: {},
  activities: {},
  pastResults: {},
}

type State = Draft<WorkoutsState>

function teamOf({ teams }: State, groupId: number = noTeam): Draft<TeamTraining> {
  teams[groupId] ??= structuredClone(nothingLoaded) as Draft<TeamTraining>
  return teams[groupId]
}

function put(state: State, workouts: readonly (Workout | undefined)[]) {
  for (const workout of workouts) if (workout) state.workouts[workout.id] = workout as Draft<Workout>
}

const idsOf = (workouts: readonly Workout[]) => workouts.map(({ id }) => id)

const listFrom = ({ workouts, nextPageToken }: WorkoutsPage) => ({ ids: idsOf(workouts), nextPageToken })

/** Results that aren't loaded yet will come with it. */
function addToCalendar({ calendarResults }: State, { id, calendarId }: Workout) {
  const results = calendarResults[calendarId ?? -1]
  if (results && !results.includes(id)) results.push(id)
}

/** A workout isn't shown in these teams any more, or in none. */
function hide({ groupWorkouts }: State, workoutId: number, groupIds?: readonly number[]) {
  for (const { id, ...shown } of Object.values(groupWorkouts))
    if (shown.workoutId === workoutId && (!groupIds || groupIds.includes(shown.groupId)))
      delete groupWorkouts[id]
}

export const workoutsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(AddWorkouts, (state, { payload: { workouts, groupWorkouts = [] } }) => {
      put(state, workouts)
      for (const workout of workouts) addToCalendar(state, workout)
      for (const groupWorkout of groupWorkouts) state.groupWorkouts[groupWorkout.id] = groupWorkout
    })
    .addCase(SetSortByPastResultsTableColumn, (state, { payload: { tab, column, isAscending } }) => {
      state.pastResultsOrder[tab] = { column, isAscending }
    })
    .addCase(CreateWorkout.fulfilled, (state, { payload: { workout } }) => {
      put(state, [workout])
      addToCalendar(state, workout)
      // A list that isn't loaded yet will come with it.
      const list = state.userWorkouts[workout.uid]
      if (list && !list.ids.includes(workout.id)) list.ids.unshift(workout.id)
    })
    .addCase(UpdateWorkout.fulfilled, (state, { payload: workout, meta }) => {
      hide(state, workout.id, meta.arg.info.removedGroups)
      const before = state.workouts[workout.id]?.calendarId ?? -1
      const results = state.calendarResults[before]
      if (results && before !== workout.calendarId)
        state.calendarResults[before] = results.filter((id) => id !== workout.id)
      put(state, [workout])
      addToCalendar(state, workout)
    })
    .addCase(DeleteWorkout.fulfilled, (state, { payload: ids }) => {
      for (const id of ids) {
        delete state.workouts[id]
        hide(state, id)
      }
    })
    .addCase(GetWorkout.fulfilled, (state, { payload }) => put(state, [payload]))
    .addCase(ListWorkouts.fulfilled, (state, { payload: page, meta: { arg } }) => {
      put(state, page.workouts)
      state.userWorkouts[arg.uid] = (arg.refresh ? withNewest : withPage)(
        state.userWorkouts[arg.uid],
        listFrom(page),
      )
    })
    .addCase(GetWorkoutActivities.fulfilled, (state, { payload: page, meta: { arg } }) => {
      put(state, page.workouts)
      const { activities } = teamOf(state, page.groupId)
      const key = activitiesKey(arg)
      activities[key] = (arg.loadMore ? withPage : withNewest)(activities[key], listFrom(page))
    })
    .addCase(ListPastWorkoutResults.fulfilled, (state, { payload: page, meta: { arg } }) => {
      put(state, page.workouts)
      teamOf(state, page.groupId).pastResults[pastResultsKey(arg)] = listFrom(page)
    })
    .addCase(ListCalendarWorkoutResults.fulfilled, (state, { payload, meta: { arg } }) => {
      put(state, payload)
      state.calendarResults[arg.calendarId] = idsOf(payload)
    })
    .addCase(ListCalendarComparisons.fulfilled, (state, { payload, meta: { arg } }) => {
      const { lastAttempt, personalBest } = payload
      put(state, [...lastAttempt, ...personalBest])
      state.calendarComparisons[arg.calendarId] = {
        lastAttempt: idsOf(lastAttempt),
        personalBest: idsOf(personalBest),
      }
    })
    .addCase(ListGroupBenchmarks.fulfilled, (state, { payload: { groupId, users } }) => {
      teamOf(state, groupId).userBenchmarks = Object.fromEntries(
        users.map((user) => [user.uid, user as Draft<UserBenchmark>]),
      )
    })
    .addCase(GetWorkoutBenchmarks.fulfilled, (state, { payload, meta: { arg } }) => {
      const { groupId, benchmarks, userWorkoutsCount } = payload
      teamOf(state, groupId).userBenchmarkEntries[arg.userId] = { benchmarks, userWorkoutsCount }
    })
    .addCase(GetWorkoutsByBenchmark.fulfilled, (state, { payload: { groupId, workouts }, meta: { arg } }) => {
      put(
        state,
        workouts.flatMap(({ userWorkout, teamWorkout }) => [userWorkout, teamWorkout]),
      )
      teamOf(state, groupId).workoutsByBenchmark[arg.userId] = workouts as Draft<BenchmarkWorkout[]>
    })
    .addCase(ListLoadManagements.fulfilled, (state, { payload: { groupId, loads }, meta: { arg } }) => {
      teamOf(state, groupId).loadManagements[arg.userId] = loads
    })
    .addCase(ListGroupWorkouts.fulfilled, (state, { payload, meta: { arg } }) => {
      state.workoutGroups[arg.workoutId] = payload.map(({ groupId }) => groupId)
    })
    .addCase(GetGroupWorkout.fulfilled, (state, { payload: groupWorkout }) => {
      state.groupWorkouts[groupWorkout.id] = groupWorkout
    }),
)

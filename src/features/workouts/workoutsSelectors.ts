import { createSelector } from '@reduxjs/toolkit'
import type { BenchmarkFilterUnit } from '../../lib/benchmarks'
import { hasMore, type PaginatedItems } from '../../lib/paginatedItems'
import type { AppState } from '../../store/state'
import { type Announcement, groupWorkoutIdOf } from '../announcements/announcement'
import { noTeam } from '../groups/group'
import { selectWellness } from '../journal/journalsSelectors'
import { isReported, selectHidden } from '../reports/reportsSelectors'
import type { User } from '../users/user'
import type { BenchmarkEntry } from './benchmark'
import type { LoadManagement } from './loadManagement'
import { type PastResult, type PastResultsTab, pastResultsOf } from './pastResults'
import { cardOf, inOrder } from './together'
import type { GroupWorkout, Workout } from './workout'
import { type ActivitiesList, activitiesKey } from './workoutLists'
import type { TeamTraining } from './workoutsSlice'

export const selectWorkout = ({ workouts }: AppState, workoutId: number | undefined): Workout | undefined =>
  workouts.workouts[workoutId ?? -1]

const selectWorkouts = ({ workouts }: AppState) => workouts.workouts

/** The loaded training of the selected team. */
const selectTeam = ({ workouts, groups }: AppState): TeamTraining | undefined =>
  workouts.teams[groups.selectedGroup ?? noTeam]

/** A loaded part of a list; one that was deleted since is left out. */
interface WorkoutsList {
  readonly workouts: readonly Workout[]
  readonly hasMore: boolean
}

const listOf = (
  workouts: Readonly<Record<number, Workout>>,
  list: PaginatedItems | undefined,
): WorkoutsList | undefined =>
  list && { workouts: list.ids.flatMap((id) => workouts[id] ?? []), hasMore: hasMore(list) }

/** Somebody's workouts in all teams, the newest first; nothing until they were listed. */
export const selectUserWorkouts: (state: AppState, uid: number) => WorkoutsList | undefined = createSelector(
  selectWorkouts,
  ({ workouts }: AppState, uid: number) => workouts.userWorkouts[uid],
  (workouts, loaded) => {
    const list = listOf(workouts, loaded)
    return (
      list && { ...list, workouts: list.workouts.toSorted((one, other) => other.timestamp - one.timestamp) }
    )
  },
)

/** Somebody's workouts in a period; nothing until they were loaded. */
export const selectActivities: (state: AppState, list: ActivitiesList) => WorkoutsList | undefined =
  createSelector(
    selectWorkouts,
    (state: AppState, list: ActivitiesList) => selectTeam(state)?.activities[activitiesKey(list)],
    listOf,
  )

/** The workouts logged for a calendar entry; nothing until they were loaded. */
export const selectCalendarResults: (state: AppState, calendarId: number) => readonly Workout[] | undefined =
  createSelector(
    selectWorkouts,
    ({ workouts }: AppState, calendarId: number) => workouts.calendarResults[calendarId],
    (workouts, ids) => ids?.flatMap((id) => workouts[id] ?? []),
  )

interface CalendarComparisons {
  readonly lastAttempt: readonly Workout[]
  readonly personalBest: readonly Workout[]
}

/** What to compare them with; nothing until that was loaded. */
export const selectCalendarComparisons: (
  state: AppState,
  calendarId: number,
) => CalendarComparisons | undefined = createSelector(
  selectWorkouts,
  ({ workouts }: AppState, calendarId: number) => workouts.calendarComparisons[calendarId],
  (workouts, comparisons) => {
    const known = (ids: readonly number[]) => ids.flatMap((id) => workouts[id] ?? [])
    return (
      comparisons && {
        lastAttempt: known(comparisons.lastAttempt),
        personalBest: known(comparisons.personalBest),
      }
    )
  },
)

/** An athlete's daily loads; nothing until they were listed. */
export const selectLoadManagements = (state: AppState, uid: number): readonly LoadManagement[] | undefined =>
  selectTeam(state)?.loadManagements[uid]

/** Names a benchmark. */
export const benchmarkKey = (unit: BenchmarkFilterUnit, value: number): string => `${unit}-${value}`

type Benchmarks = Readonly<Record<string, BenchmarkEntry>>

/** The benchmarks of the selected team's members, by user and `benchmarkKey`; nothing until they were listed. */
export const selectGroupBenchmarks: (state: AppState) => Readonly<Record<number, Benchmarks>> | undefined =
  createSelector(
    (state: AppState) => selectTeam(state)?.userBenchmarks,
    (users) =>
      users &&
      Object.fromEntries(
        Object.values(users).map(({ uid, benchmarks }) => [
          uid,
          Object.fromEntries(
            benchmarks.map((entry) => [benchmarkKey(entry.filterUnit, entry.unitFilterValue), entry]),
          ),
        ]),
      ),
  )

/** A user's benchmarks, and how many workouts they logged; nothing until they were loaded. */
export const selectUserBenchmarkEntries = (state: AppState, uid: number) =>
  selectTeam(state)?.userBenchmarkEntries[uid]

interface BenchmarkResults {
  readonly benchmark: BenchmarkEntry
  readonly personal?: Workout
  readonly team?: Workout
}

/** A user's benchmarks, each with the best workouts in it. */
export const selectWorkoutsByBenchmark: (state: AppState, uid: number) => readonly BenchmarkResults[] =
  createSelector(
    selectUserBenchmarkEntries,
    (state: AppState, uid: number) => selectTeam(state)?.workoutsByBenchmark[uid],
    (entries, workouts) =>
      (entries?.benchmarks ?? []).map((benchmark) => {
        const best = workouts?.find(
          ({ entryUnit, filterUnit, unitFilterValue }) =>
            entryUnit === benchmark.entryUnit &&
            filterUnit === benchmark.filterUnit &&
            unitFilterValue === benchmark.unitFilterValue,
        )
        return { benchmark, personal: best?.userWorkout, team: best?.teamWorkout }
      }),
  )

/** How workouts are shown in the selected team, by workout. */
const selectGroupWorkouts: (state: AppState) => ReadonlyMap<number, GroupWorkout> = createSelector(
  ({ workouts }: AppState) => workouts.groupWorkouts,
  ({ groups }: AppState) => groups.selectedGroup,
  (groupWorkouts, groupId) =>
    new Map(
      Object.values(groupWorkouts).flatMap((each) =>
        each.groupId === groupId ? [[each.workoutId, each] as const] : [],
      ),
    ),
)

const selectPosts: (state: AppState) => ReadonlyMap<number | undefined, Announcement> = createSelector(
  ({ announcements }: AppState) => announcements.announcements,
  (announcements) => new Map(Object.values(announcements).map((post) => [groupWorkoutIdOf(post), post])),
)

/** The post that shows a workout in the selected team, as far as it is loaded. */
export function selectWorkoutPost(state: AppState, workoutId: number): Announcement | undefined {
  const groupWorkout = selectGroupWorkouts(state).get(workoutId)
  return groupWorkout && selectPosts(state).get(groupWorkout.id)
}

/** The loaded workouts that the selected team sees, by the card on which they stand, in order. */
const selectShownTogether: (state: AppState) => ReadonlyMap<string, readonly Workout[]> = createSelector(
  selectWorkouts,
  selectGroupWorkouts,
  selectPosts,
  selectHidden,
  (workouts, groupWorkouts, posts, reports) => {
    const shown = new Map<string, Workout[]>()
    for (const [workoutId, { id }] of groupWorkouts) {
      const [workout, post] = [workouts[workoutId], posts.get(id)]
      if (!workout || (post && isReported(reports, 'announcements', post))) continue
      const others = shown.get(cardOf(workout))
      if (others) others.push(workout)
      else shown.set(cardOf(workout), [workout])
    }
    for (const workouts of shown.values()) workouts.sort(inOrder)
    return shown
  },
)

export interface LinkedWorkouts {
  /** This one before the others that were done with it, as the selected team is shown them. */
  readonly linkedWorkouts: readonly Workout[]
  /** Whose workouts the others are. */
  readonly linkedUsers: readonly User[]
  /** Whether one card shows them all, with this one first. */
  readonly shouldAppearLinked: boolean
}

const notLinked: LinkedWorkouts = { linkedWorkouts: [], linkedUsers: [], shouldAppearLinked: false }

export const selectLinkedWorkouts: (state: AppState, workoutId: number | undefined) => LinkedWorkouts =
  createSelector(
    selectWorkout,
    (state: AppState, workoutId: number | undefined) => {
      const workout = selectWorkout(state, workoutId)
      return workout && selectShownTogether(state).get(cardOf(workout))
    },
    ({ users }: AppState) => users,
    (workout, together = [], users) => {
      if (!workout) return notLinked
      const others = together.filter(({ id }) => id !== workout.id)
      return {
        linkedWorkouts: [workout, ...others],
        linkedUsers: others.flatMap(({ uid }) => users[uid] ?? []),
        shouldAppearLinked: others.length > 0 && together[0]?.id === workout.id,
      }
    },
  )

/** The user's own of the workouts that were done together, which is the one that they may change. */
export const selectOwnWorkout = (state: AppState, workoutId: number | undefined): Workout | undefined =>
  selectLinkedWorkouts(state, workoutId).linkedWorkouts.find(({ uid }) => uid === state.auth.userId)

/** Whether there are more past results than those, the fastest, that were loaded. */
export const hasMorePastResults = (state: AppState, key: string): boolean =>
  hasMore(selectTeam(state)?.pastResults[key])

/** The rows of a table of past results, without the workout that they are compared with; nothing until they were loaded. */
export const selectPastResultRows: (
  state: AppState,
  tab: PastResultsTab,
  key: string,
  comparedId: number,
) => readonly PastResult[] | undefined = createSelector(
  selectWorkouts,
  (state: AppState, _: PastResultsTab, key: string) => selectTeam(state)?.pastResults[key],
  ({ users }: AppState) => users,
  ({ workouts }: AppState, tab: PastResultsTab) => workouts.pastResultsOrder[tab],
  selectWellness,
  (_: AppState, _tab: PastResultsTab, _key: string, comparedId: number) => comparedId,
  (workouts, list, users, order, wellness, comparedId) => {
    const loaded = listOf(workouts, list)?.workouts
    if (!loaded) return undefined
    // The compared workout is no row, but it may be the personal best.
    const compared = workouts[comparedId]
    const all = compared ? [...loaded.filter((workout) => workout !== compared), compared] : loaded
    return pastResultsOf(all, users, order, wellness).filter(({ workout }) => workout !== compared)
  },
)

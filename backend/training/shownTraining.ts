import type { GroupWorkout, Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { memoized } from '../memoized'
import type { Tables } from '../tables'

/**
 * The workouts of a member that their team is shown. Its boards, sums and averages count these, whoever looks at them:
 * from what they tell nobody can work out what somebody keeps to themselves, or did for another team.
 */
export const shownIn = (tables: Tables, groupId: number | undefined, uid: number): Iterable<Workout> =>
  workoutsByTeam(tables.workouts.by('uid', uid), tables.groupWorkouts.by('uid', uid)).get(groupId) ?? []

/** What counts of somebody when one looks at them alone: of oneself everything, of others what the team is shown. */
export const countedFor = (
  tables: Tables,
  viewer: { readonly uid: number },
  groupId: number | undefined,
  uid: number,
): Iterable<Workout> => (uid === viewer.uid ? tables.workouts.by('uid', uid) : shownIn(tables, groupId, uid))

const workoutsByTeam = memoized(
  (
    workouts: readonly Workout[],
    shares: readonly GroupWorkout[],
  ): ReadonlyMap<number | undefined, Iterable<Workout>> => {
    const shown = new Map<number | undefined, Set<number | undefined>>()
    for (const { groupId, workoutId } of shares)
      shown.set(groupId, (shown.get(groupId) ?? new Set()).add(workoutId))
    return new Map(
      Array.from(shown, ([groupId, ids]) => [
        groupId,
        // Mostly it is all of them, and what is known of these needn't be worked out twice.
        workouts.every(({ id }) => ids.has(id)) ? workouts : only(workouts, ids),
      ]),
    )
  },
)

/** Goes through some of the workouts without keeping them in memory, where the table may let go of them. */
const only = (workouts: readonly Workout[], ids: ReadonlySet<number | undefined>): Iterable<Workout> => ({
  *[Symbol.iterator]() {
    for (const workout of workouts) if (ids.has(workout.id)) yield workout
  },
})

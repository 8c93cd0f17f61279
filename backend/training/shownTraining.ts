import type { GroupWorkout, Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { memoized } from '../memoized'
import type { Tables } from '../tables'

/**
 * The workouts of a member that their team is shown. Its boards, sums and averages count these, whoever looks at them:
 * from what they tell nobody can work out what somebody keeps to themselves, or did for another team.
 */
export const shownIn = (
  tables: Tables,
  groupId: number | undefined,
  uid: number | undefined,
): readonly Workout[] =>
  workoutsByTeam(tables.workouts.by('uid', uid), tables.groupWorkouts.by('uid', uid)).get(groupId) ?? []

/** What counts of somebody when one looks at them alone: of oneself everything, of others what the team is shown. */
export const countedFor = (
  tables: Tables,
  viewer: { readonly uid: number },
  groupId: number | undefined,
  uid: number,
): readonly Workout[] => (uid === viewer.uid ? tables.workouts.by('uid', uid) : shownIn(tables, groupId, uid))

const workoutsByTeam = memoized(
  (
    workouts: readonly Workout[],
    shares: readonly GroupWorkout[],
  ): ReadonlyMap<number | undefined, readonly Workout[]> => {
    const shown = new Map<number | undefined, Set<number | undefined>>()
    for (const { groupId, workoutId } of shares)
      shown.set(groupId, (shown.get(groupId) ?? new Set()).add(workoutId))
    return new Map(
      Array.from(shown, ([groupId, ids]) => {
        const theirs = workouts.filter(({ id }) => ids.has(id))
        // The same list, so that what is known of it needn't be worked out twice.
        return [groupId, theirs.length === workouts.length ? workouts : theirs]
      }),
    )
  },
)

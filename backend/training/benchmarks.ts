import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import {
  type Workout,
  Workout_Activity,
  Workout_Type,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import {
  type BenchmarkEntry,
  BenchmarkEntrySchema,
  BenchmarkEntryUnit,
  BenchmarkFilterUnit,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { standardBenchmarks } from '../../src/lib/benchmarks'
import { splitToWatts } from '../../src/lib/power'
import { unitToMeters } from '../../src/lib/units'
import { memoized } from '../memoized'
import { speedOf, trainedOn } from './results'

const units = {
  meters: BenchmarkFilterUnit.METERS,
  miles: BenchmarkFilterUnit.MILES,
  yards: BenchmarkFilterUnit.YARDS,
  workingSeconds: BenchmarkFilterUnit.WORKING_SECONDS,
}

/** Power on the rowing machine, measured or worked out from the pace. */
const wattsOf = (workout: Workout): number => workout.watts || splitToWatts(500 / speedOf(workout))

/** How an athlete did in a test. */
interface Result {
  /** The best of `count`. */
  readonly workout: Workout
  /** In watts or meters per second. */
  readonly value: number
  readonly count: number
}

/** The standard tests of a sport, and what finds an athlete's results in them. */
function createTests(sport: keyof typeof standardBenchmarks, activity: Workout_Activity) {
  const isRowing = sport === 'rowing'
  const tests = standardBenchmarks[sport].map(([unit, value]) => ({
    filterUnit: units[unit],
    unitFilterValue: value,
    entryUnit: isRowing ? BenchmarkEntryUnit.WATTS : BenchmarkEntryUnit.PACE,
  }))
  const testOf = ({ workoutType, workingSeconds = 0, meters = 0 }: Workout) =>
    standardBenchmarks[sport].findIndex(([unit, value]) =>
      unit === 'workingSeconds'
        ? workoutType === Workout_Type.SINGLE_TIME && Math.abs(value - workingSeconds) <= 0.5
        : workoutType === Workout_Type.SINGLE_DISTANCE && Math.abs(unitToMeters(value, unit) - meters) <= 0.5,
    )

  const bestOf = memoized((workouts: Iterable<Workout>): ReadonlyMap<number, Result> => {
    const results = new Map<number, Result>()
    for (const workout of workouts) {
      const test = workout.activity === activity ? testOf(workout) : -1
      const value = test < 0 ? 0 : isRowing ? wattsOf(workout) : speedOf(workout)
      // Without a distance and a time there is no result.
      if (value === 0) continue
      const before = results.get(test)
      const best = before && before.value >= value ? before : { workout, value }
      results.set(test, { ...best, count: (before?.count ?? 0) + 1 })
    }
    return results
  })
  // As messages, so that a whole team's are made only once.
  const entriesOf = memoized((workouts: Iterable<Workout>): BenchmarkEntry[] =>
    [...bestOf(workouts)].map(([index, result]) =>
      create(BenchmarkEntrySchema, { ...tests[index], ...ownFields(result) }),
    ),
  )
  return { tests, bestOf, entriesOf }
}

const ownFields = ({ value, workout }: Result) => ({
  userBest: value,
  userWorkingSeconds: workout.workingSeconds,
  userMeters: workout.meters,
  // The day, as its midnight in UTC: it is the same wherever one reads it.
  userTimestamp: timestampFromMs(Date.parse(trainedOn(workout))),
})

const standardTests = {
  [Group_Sport.ROWING]: createTests('rowing', Workout_Activity.ROWING_MACHINE),
  [Group_Sport.RUNNING]: createTests('running', Workout_Activity.RUNNING),
  [Group_Sport.SWIMMING]: createTests('swimming', Workout_Activity.SWIMMING),
  [Group_Sport.OTHER]: createTests('other', Workout_Activity.RUNNING),
}

const testsOf = (sport: Group_Sport = Group_Sport.OTHER) =>
  standardTests[sport] ?? standardTests[Group_Sport.OTHER]

/** How somebody with these workouts did in the tests that they have tried. */
export const resultsOf = (sport: Group_Sport | undefined, workouts: Iterable<Workout>) =>
  testsOf(sport).entriesOf(workouts)

/** The standard tests of a sport, each with the results of these athletes, given by the workouts of each. */
export function benchmarksOf(sport: Group_Sport | undefined, athletes: Iterable<Iterable<Workout>>) {
  const { tests, bestOf } = testsOf(sport)
  const results = tests.map((): Result[] => [])
  for (const workouts of athletes)
    for (const [index, result] of bestOf(workouts)) results[index]?.push(result)
  return tests.map((test, index) => {
    let [sum, best]: [number, Result | undefined] = [0, undefined]
    const all = results[index] ?? []
    for (const result of all) {
      sum += result.value
      if (!best || result.value > best.value) best = result
    }
    return { test, best, average: best && sum / all.length }
  })
}

/** The results against which a rower's power is measured: their best 2,000 meters, and their best minute. */
export function paceReferenceOf(workouts: Iterable<Workout>) {
  const benchmarks = benchmarksOf(Group_Sport.ROWING, [workouts])
  const bestOver = (unit: BenchmarkFilterUnit, value: number) =>
    benchmarks.find(({ test }) => test.filterUnit === unit && test.unitFilterValue === value)?.best
  const best = bestOver(BenchmarkFilterUnit.METERS, 2000)
  const maxWatts = bestOver(BenchmarkFilterUnit.WORKING_SECONDS, 60)?.value ?? 0
  return best && { workout: best.workout, benchmark: best.value, maxWatts }
}

type Benchmarks = ReturnType<typeof benchmarksOf>

/** All standard tests with what one member did, beside their team. */
export const entriesFor = (own: Benchmarks, team: Benchmarks) =>
  team.map(({ test, best, average }, index) => {
    const result = own[index]?.best
    return {
      ...test,
      ...(result && ownFields(result)),
      teamBest: best?.value,
      teamAverage: average,
      teamWorkingSeconds: best?.workout.workingSeconds,
      teamMeters: best?.workout.meters,
    }
  })

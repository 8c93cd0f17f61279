import { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import {
  type Workout,
  Workout_Activity,
  Workout_Type,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { BenchmarkEntryUnit, BenchmarkFilterUnit } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { benchmarksPlaceholderEntries } from '../../src/features/workouts/benchmark'
import { splitToWatts } from '../../src/features/workouts/pace'
import { unitToMeters } from '../../src/features/workouts/units'
import { speedOf } from './results'

interface Benchmark {
  readonly filterUnit: BenchmarkFilterUnit
  readonly unitFilterValue: number
  readonly entryUnit: BenchmarkEntryUnit
}

const sports = {
  [Group_Sport.ROWING]: { name: 'rowing', activity: Workout_Activity.ROWING_MACHINE },
  [Group_Sport.RUNNING]: { name: 'running', activity: Workout_Activity.RUNNING },
  [Group_Sport.SWIMMING]: { name: 'swimming', activity: Workout_Activity.SWIMMING },
  [Group_Sport.OTHER]: { name: 'other', activity: Workout_Activity.RUNNING },
} as const

const units = {
  meters: BenchmarkFilterUnit.METERS,
  miles: BenchmarkFilterUnit.MILES,
  yards: BenchmarkFilterUnit.YARDS,
  workingSeconds: BenchmarkFilterUnit.WORKING_SECONDS,
}

/** Power on the rowing machine, measured or worked out from the pace. */
export const wattsOf = (workout: Workout): number => workout.watts || splitToWatts(500 / speedOf(workout))

interface Best {
  readonly workout: Workout
  readonly result: number
}

/** The standard tests of a sport, each with how often everybody tried it, and their best workout in it. */
export function benchmarksOf(sport: Group_Sport = Group_Sport.OTHER, workouts: readonly Workout[]) {
  const { name, activity } = sports[sport]
  const isRowing = name === 'rowing'
  const tests = benchmarksPlaceholderEntries(name).map(({ filterUnit, unitFilterValue }) => {
    const isTime = filterUnit === 'workingSeconds'
    const benchmark: Benchmark = {
      filterUnit: units[filterUnit],
      unitFilterValue,
      entryUnit: isRowing ? BenchmarkEntryUnit.WATTS : BenchmarkEntryUnit.PACE,
    }
    const best = new Map<number | undefined, Best>()
    const tried = new Map<number | undefined, number>()
    return {
      benchmark,
      isTime,
      value: isTime ? unitFilterValue : unitToMeters(unitFilterValue, filterUnit),
      best,
      tried,
    }
  })
  for (const workout of workouts) {
    if (workout.activity !== activity) continue
    const { uid, workoutType } = workout
    const isTime = workoutType === Workout_Type.SINGLE_TIME
    if (!isTime && workoutType !== Workout_Type.SINGLE_DISTANCE) continue
    const measure = (isTime ? workout.workingSeconds : workout.meters) ?? 0
    const test = tests.find((each) => each.isTime === isTime && Math.abs(each.value - measure) <= 0.5)
    if (!test) continue
    test.tried.set(uid, (test.tried.get(uid) ?? 0) + 1)
    const result = isRowing ? wattsOf(workout) : speedOf(workout)
    if (result > (test.best.get(uid)?.result ?? 0)) test.best.set(uid, { workout, result })
  }
  return tests.map(({ benchmark, best, tried }) => {
    const results = [...best.values()].sort((one, other) => other.result - one.result)
    return { benchmark, best, tried, team: results[0], average: average(results.map(({ result }) => result)) }
  })
}

const average = (values: readonly number[]) =>
  values.length === 0 ? undefined : values.reduce((sum, value) => sum + value, 0) / values.length

/** How one member did in the standard tests, beside their team. */
export const entriesFor = (uid: number | undefined, benchmarks: ReturnType<typeof benchmarksOf>) =>
  benchmarks.map(({ benchmark, best, team, average }) => {
    const own = best.get(uid)
    return {
      ...benchmark,
      userBest: own?.result,
      teamBest: team?.result,
      teamAverage: average,
      userWorkingSeconds: own?.workout.workingSeconds,
      userMeters: own?.workout.meters,
      userTimestamp: own?.workout.timestamp,
      teamWorkingSeconds: team?.workout.workingSeconds,
      teamMeters: team?.workout.meters,
    }
  })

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

/** The standard tests of a sport, each with everybody's best workout in it. */
export function benchmarksOf(sport: Group_Sport = Group_Sport.OTHER, workouts: readonly Workout[]) {
  const { name, activity } = sports[sport]
  const tried = workouts.filter((workout) => workout.activity === activity)
  const isRowing = name === 'rowing'
  return benchmarksPlaceholderEntries(name).map(({ filterUnit, unitFilterValue }) => {
    const isTime = filterUnit === 'workingSeconds'
    const value = isTime ? unitFilterValue : unitToMeters(unitFilterValue, filterUnit)
    const type = isTime ? Workout_Type.SINGLE_TIME : Workout_Type.SINGLE_DISTANCE
    const best = new Map<number | undefined, { readonly workout: Workout; readonly result: number }>()
    for (const workout of tried) {
      const measure = isTime ? workout.workingSeconds : workout.meters
      if (workout.workoutType !== type || Math.abs((measure ?? 0) - value) > 0.5) continue
      const result = isRowing ? wattsOf(workout) : speedOf(workout)
      if (result > (best.get(workout.uid)?.result ?? 0)) best.set(workout.uid, { workout, result })
    }
    const benchmark: Benchmark = {
      filterUnit: units[filterUnit],
      unitFilterValue,
      entryUnit: isRowing ? BenchmarkEntryUnit.WATTS : BenchmarkEntryUnit.PACE,
    }
    const results = [...best.values()].sort((one, other) => other.result - one.result)
    return { benchmark, best, team: results[0], average: average(results.map(({ result }) => result)) }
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

import { type BenchmarkFilterUnit, standardBenchmarks } from '../../lib/benchmarks'
import type { GroupSport } from '../groups/group'
import type { Workout } from './workout'

/** The unit in which a benchmark's results are compared. */
export type BenchmarkEntryUnit = 'pace' | 'watts'

/** An athlete's and their team's results in one benchmark, best and average in `entryUnit`. */
export interface BenchmarkEntry {
  readonly filterUnit: BenchmarkFilterUnit
  readonly unitFilterValue: number
  readonly entryUnit: BenchmarkEntryUnit
  readonly userBest?: number
  readonly teamBest?: number
  readonly teamAverage?: number
  readonly userWorkingSeconds?: number
  readonly userMeters?: number
  readonly userTimestamp?: number
  readonly teamWorkingSeconds?: number
  readonly teamMeters?: number
}

/** A member of a team with their benchmarks. */
export interface UserBenchmark {
  readonly uid: number
  readonly benchmarks: readonly BenchmarkEntry[]
}

/** The best workouts in one benchmark. */
export interface BenchmarkWorkout {
  readonly filterUnit: BenchmarkFilterUnit
  readonly unitFilterValue: number
  readonly entryUnit: BenchmarkEntryUnit
  readonly userWorkout?: Workout
  readonly teamWorkout?: Workout
}

/** The tests, without results, for somebody who has no benchmarks yet. */
export const benchmarksPlaceholderEntries = (sport: GroupSport): BenchmarkEntry[] =>
  standardBenchmarks[sport].map(([filterUnit, unitFilterValue]) => ({
    filterUnit,
    unitFilterValue,
    entryUnit: 'pace',
  }))

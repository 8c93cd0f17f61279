import type { GroupSport } from '../groups/group'
import type { Workout } from './workout'

/** What defines a benchmark: a distance in this unit, or a working time. */
export type BenchmarkFilterUnit = 'meters' | 'miles' | 'yards' | 'workingSeconds'
/** What its results are compared by. */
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

const run: readonly (readonly [BenchmarkFilterUnit, number])[] = [
  ['meters', 100],
  ['meters', 400],
  ['miles', 1],
  ['meters', 5000],
  ['meters', 10_000],
]

const standardBenchmarks: Readonly<Record<GroupSport, typeof run>> = {
  running: run,
  other: run,
  swimming: [
    ['yards', 50],
    ['yards', 100],
    ['yards', 200],
    ['yards', 500],
  ],
  rowing: [
    ['workingSeconds', 1],
    ['workingSeconds', 60],
    ['meters', 1000],
    ['meters', 2000],
    ['meters', 5000],
    ['meters', 6000],
    ['meters', 10_000],
    ['workingSeconds', 3600],
  ],
}

/** What to show, without results, of somebody who has no benchmarks yet. */
export const benchmarksPlaceholderEntries = (sport: GroupSport): BenchmarkEntry[] =>
  standardBenchmarks[sport].map(([filterUnit, unitFilterValue]) => ({
    filterUnit,
    unitFilterValue,
    entryUnit: 'pace',
  }))

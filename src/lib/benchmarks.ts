/** What defines a benchmark: a distance in this unit, or a working time. */
export type BenchmarkFilterUnit = 'meters' | 'miles' | 'yards' | 'workingSeconds'

type Benchmarks = readonly (readonly [BenchmarkFilterUnit, number])[]

const run: Benchmarks = [
  ['meters', 100],
  ['meters', 400],
  ['miles', 1],
  ['meters', 5000],
  ['meters', 10_000],
]

/** The tests of each sport, in the order in which they are shown. */
export const standardBenchmarks: Readonly<Record<'rowing' | 'running' | 'swimming' | 'other', Benchmarks>> = {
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

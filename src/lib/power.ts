import { secondsToTime } from './durations'
import { withoutNoise } from './numbers'

/** Power on the rowing machine, to a tenth of a watt, for the seconds per 500 m. */
export const splitToWatts = (seconds: number): number =>
  seconds <= 0 ? 0 : Number((2.8 / (seconds / 500) ** 3).toFixed(1))

/** The time per 500 m on the rowing machine, to a tenth of a second. */
export const wattsToSplit = (watts: number): string =>
  watts === 0 ? '0:00.0' : secondsToTime(Math.round(500 * Math.cbrt(2.8 / watts) * 10) / 10)

/**
 * The watts that a planned workout asks of an athlete; 0 when that can't be said. A goal of 0.85 is 85 % of the
 * athlete's benchmark; above 1 it moves from the benchmark towards the maximum, where that is known.
 */
export function targetWatts(
  powerGoal: number | undefined,
  athlete: { readonly benchmark: number; readonly maxWatts: number } | undefined,
): number {
  if (!powerGoal || !athlete?.benchmark) return 0
  const { benchmark, maxWatts } = athlete
  const watts =
    powerGoal > 1 && maxWatts !== 0
      ? (maxWatts - benchmark) * (powerGoal - 1) + benchmark
      : powerGoal * benchmark
  return Math.ceil(withoutNoise(watts))
}

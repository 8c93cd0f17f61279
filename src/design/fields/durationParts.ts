export interface DurationParts {
  readonly hours: number
  readonly minutes: number
  readonly seconds: number
  readonly tenths: number
}

const longest = 24 * 36_000 - 1

/** Seconds as a stopwatch shows them, to the tenth; 23:59:59.9 at most. */
export function toDurationParts(seconds: number): DurationParts {
  const tenths = Math.min(longest, Math.max(0, Math.round(seconds * 10) || 0))
  return {
    hours: Math.floor(tenths / 36_000),
    minutes: Math.floor(tenths / 600) % 60,
    seconds: Math.floor(tenths / 10) % 60,
    tenths: tenths % 10,
  }
}

export const fromDurationParts = ({ hours, minutes, seconds, tenths }: DurationParts): number =>
  (hours * 36_000 + minutes * 600 + seconds * 10 + tenths) / 10

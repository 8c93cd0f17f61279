import { inDays } from '../../lib/dates'
import type { Campaign } from './campaign'

/** The rest of a time, in the units that people count in; zeros once it is over. */
export function countdownParts(left: number) {
  const seconds = Math.max(0, Math.floor(left / 1000))
  return {
    Days: Math.floor(seconds / 86_400),
    Hours: Math.floor(seconds / 3600) % 24,
    Minutes: Math.floor(seconds / 60) % 60,
    Seconds: seconds % 60,
  }
}

/** How far a campaign has got, as a fraction, and the weeks that it still goes on. */
export function progressOf(
  { start, end }: Campaign,
  at: number,
): {
  readonly fractionCompleted: number
  readonly weeksLeft: number
} {
  const days = inDays(start, end)
  const elapsed = Math.max(0, inDays(start, at))
  return {
    // A campaign that is shorter than a day is done when its day is.
    fractionCompleted: days > 0 ? elapsed / days : Number(at >= end),
    weeksLeft: Math.max(0, Math.ceil((days - elapsed) / 7)),
  }
}

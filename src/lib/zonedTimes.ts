// The whole package would come along with the short name.
import { tzOffset } from '@date-fns/tz/tzOffset'
import { minute } from './spans'

const offsetAt = (timezone: string, time: number) => tzOffset(timezone, new Date(time)) * minute

/**
 * What the clocks of a time zone show at a moment, as the moment at which clocks in UTC show the same. There every day
 * has 24 hours, so days and weeks can be added.
 */
export const clockOf = (timezone: string, time: number): number => time + offsetAt(timezone, time)

/** The moment at which the clocks of a time zone show this. */
export const timeAt = (timezone: string, clock: number): number =>
  // The offset of the first guess may be that of the other side of a clock change.
  clock - offsetAt(timezone, clock - offsetAt(timezone, clock))

export function isTimezone(name: string): boolean {
  try {
    new Intl.DateTimeFormat('en-US', { timeZone: name })
    return true
  } catch {
    return false
  }
}

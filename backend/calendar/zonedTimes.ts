/** What a clock on the wall shows: a date, and minutes since midnight. */
export interface WallTime {
  readonly year: number
  /** From 1. */
  readonly month: number
  readonly day: number
  readonly minutes: number
}

const minute = 60_000

export function wallTimeIn(timezone: string, time: number): WallTime {
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone: timezone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
  })
  const parts = Object.fromEntries(format.formatToParts(time).map(({ type, value }) => [type, Number(value)]))
  const { year = 0, month = 0, day = 0, hour = 0, minute: minutes = 0 } = parts
  return { year, month, day, minutes: hour * 60 + minutes }
}

const asUtc = ({ year, month, day, minutes }: WallTime) => Date.UTC(year, month - 1, day, 0, minutes)

/** The moment at which the clocks of a time zone show this; `day` may go on past the end of its month. */
export function timeAt(timezone: string, wall: WallTime): number {
  const wanted = asUtc(wall)
  const offset = (time: number) => asUtc(wallTimeIn(timezone, time)) - Math.floor(time / minute) * minute
  // The offset of the first guess may be that of the other side of a clock change.
  const guess = wanted - offset(wanted)
  return wanted - offset(guess)
}

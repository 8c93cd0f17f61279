const second = 1000

const formats = new Map<string, Intl.DateTimeFormat>()

function formatOf(timezone: string): Intl.DateTimeFormat {
  const known = formats.get(timezone)
  if (known) return known
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone: timezone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  })
  formats.set(timezone, format)
  return format
}

/**
 * What the clocks of a time zone show at a moment, as the moment at which clocks in UTC show the same. There every day
 * has 24 hours, so days and weeks can be added.
 */
export function clockOf(timezone: string, time: number): number {
  const parts = formatOf(timezone).formatToParts(time)
  const shown = Object.fromEntries(parts.map(({ type, value }) => [type, Number(value)]))
  const { year = 0, month = 0, day = 0, hour = 0, minute = 0 } = shown
  return (
    Date.UTC(year, month - 1, day, hour, minute, shown.second) + time - Math.floor(time / second) * second
  )
}

/** The moment at which the clocks of a time zone show this. */
export function timeAt(timezone: string, clock: number): number {
  const offsetAt = (time: number) => clockOf(timezone, time) - time
  // The offset of the first guess may be that of the other side of a clock change.
  return clock - offsetAt(clock - offsetAt(clock))
}

export function isTimezone(name: string): boolean {
  try {
    formatOf(name)
    return true
  } catch {
    return false
  }
}

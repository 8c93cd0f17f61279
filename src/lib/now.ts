let clock = () => Date.now()

/** The one clock of the app: milliseconds since the epoch. */
export function now(): number {
  return clock()
}

/** Stops the clock at a time, for tests; without one the device's clock counts again. */
export function setNow(time?: number): void {
  clock = time === undefined ? () => Date.now() : () => time
}

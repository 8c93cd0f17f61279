import { now, setNow } from '../../src/lib/now'

/** A time of day, this many days from today: the demo is as fresh as the day it is written. */
export function at(days: number, hours = 0, minutes = 0): number {
  const today = new Date(now())
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + days, hours, minutes).getTime()
}

/** Runs calls as if it were then, so that what they write has that age. */
export async function when<Result>(time: number, run: () => Promise<Result>): Promise<Result> {
  setNow(time)
  try {
    return await run()
  } finally {
    setNow()
  }
}

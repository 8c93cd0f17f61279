import { now, setNow } from '../../src/lib/now'
import { minute } from '../../src/lib/spans'

/** A time of day, this many days from today: the demo is as fresh as the day it is written. */
export function at(days: number, hours = 0, minutes = 0): number {
  const today = new Date(now())
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + days, hours, minutes).getTime()
}

/** This week's Monday, in days from today. */
export const monday = (): number => -((new Date(at(0)).getDay() + 6) % 7)

/** So many minutes ago; while it is early, in the evening before: nobody posts at night. */
export const lately = (minutes: number): number =>
  (now() < at(0, 9) ? at(-1, 21, 30) : now()) - minutes * minute

/** Runs calls as if it were then, so that what they write has that age. */
export async function when<Result>(time: number, run: () => Promise<Result>): Promise<Result> {
  setNow(time)
  try {
    return await run()
  } finally {
    setNow()
  }
}

import { setImmediate } from 'node:timers/promises'

let turns: Promise<void> = Promise.resolve()

/** Lets others go first. Of all who wait here one goes on at a time, so that it is never long until the next request. */
export function nextTurn(): Promise<void> {
  turns = turns.then(() => setImmediate())
  return turns
}

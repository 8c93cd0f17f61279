import { lazy } from 'react'
import { second } from './spans'
import { wait } from './wait'

const pause = 3 * second
const repeated = new WeakSet<object>()

/** Whether another try has failed like this: then whoever waits for it has been asked already. */
export const isRepeated = (failure: Error): boolean => repeated.has(failure)

/** Fetches code as often as it is asked to, and notes each failure but the first. */
export function repeatable<Code>(fetch: () => Promise<Code>): () => Promise<Code> {
  let hasFailed = false
  return () =>
    fetch().catch((failure) => {
      if (hasFailed) repeated.add(failure)
      hasFailed = true
      throw failure
    })
}

/** Fetches code that is needed in any case, again and again until the line lets it through. */
export async function arrived<Code>(fetch: () => Promise<Code>): Promise<Code> {
  const ask = repeatable(fetch)
  for (;;) {
    try {
      return await ask()
    } catch {
      await wait(pause)
    }
  }
}

/**
 * React's `lazy`, for a part whose code comes later. What can't be loaded comes by itself once the line is back; with `lazy` it
 * would take away the page around it, and never come.
 */
export const late: typeof lazy = (fetch) => lazy(() => arrived(fetch))

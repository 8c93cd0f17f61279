import { lazy } from 'react'
import { second } from './spans'
import { wait } from './wait'

const pause = 3 * second
const repeated = new WeakSet<object>()

/** Whether another try has failed like this: then whoever waits for it has been asked already. */
export const isRepeated = (failure: Error): boolean => repeated.has(failure)

/** Fetches code that is needed in any case, again and again until the line lets it through. */
export async function arrived<Code>(fetch: () => Promise<Code>): Promise<Code> {
  for (let isFirst = true; ; isFirst = false) {
    try {
      return await fetch()
    } catch (failure) {
      if (!isFirst) repeated.add(failure as Error)
      await wait(pause)
    }
  }
}

/**
 * React's `lazy`, for a part whose code comes later. What can't be loaded comes by itself once the line is back; with `lazy` it
 * would take away the page around it, and never come.
 */
export const late: typeof lazy = (fetch) => lazy(() => arrived(fetch))

import { wait } from '../lib/wait'

const maximumAttempts = 3

/** In milliseconds. */
const [delayFactor, maximumDelay] = [200, 15_000]
const randomizationFactor = 0.25

/**
 * The wait after the n-th failed attempt, in milliseconds, an exponential backoff: doubled each time, and spread so that
 * phones don't knock at once.
 */
export function retryDelay(attempt: number, random = Math.random): number {
  if (attempt < 1) return 0
  const spread = 1 + randomizationFactor * (2 * random() - 1)
  return Math.min(delayFactor * 2 ** attempt * spread, maximumDelay)
}

/** Runs `attempt` again while it fails in a way that is worth it; the last failure is passed on as it is. */
export async function retry<Result>(
  attempt: () => Promise<Result>,
  isWorthAnother: (error: unknown) => boolean,
): Promise<Result> {
  for (let count = 1; ; count++) {
    try {
      return await attempt()
    } catch (error) {
      if (count >= maximumAttempts || !isWorthAnother(error)) throw error
    }
    await wait(retryDelay(count))
  }
}

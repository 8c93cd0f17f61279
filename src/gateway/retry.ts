import { wait } from '../lib/wait'

interface RetryOptions {
  readonly delayFactor: number
  readonly randomizationFactor: number
  readonly maximumDelay: number
  readonly maximumAttempts: number
}

const defaults: RetryOptions = {
  delayFactor: 200,
  randomizationFactor: 0.25,
  maximumDelay: 15_000,
  maximumAttempts: 3,
}

/**
 * The wait after the n-th failed attempt, in milliseconds, an exponential backoff: doubled each time, and spread so that
 * phones don't knock at once.
 */
export function retryDelay(attempt: number, options = defaults, random = Math.random): number {
  if (attempt < 1) return 0
  const spread = 1 + options.randomizationFactor * (2 * random() - 1)
  return Math.min(options.delayFactor * 2 ** Math.min(attempt, 31) * spread, options.maximumDelay)
}

/** Runs `attempt` again while it fails in a way that is worth it; the last failure is passed on as it is. */
export async function retry<Result>(
  attempt: () => Promise<Result>,
  isWorthAnother: (error: unknown) => boolean,
  options = defaults,
): Promise<Result> {
  for (let count = 1; ; count++) {
    try {
      return await attempt()
    } catch (error) {
      if (count >= options.maximumAttempts || !isWorthAnother(error)) throw error
    }
    await wait(retryDelay(count, options))
  }
}

import { useElapsed } from './useElapsed'

/** Slow at both ends, like the rows that move meanwhile. */
const easeInOut = (progress: number) => (progress < 0.5 ? 4 * progress ** 3 : 1 - (2 - 2 * progress) ** 3 / 2)

/** A number on its way to another. */
export function useCountUp(from: number, to: number, duration: number): number {
  const elapsed = useElapsed(duration, to)
  return from + (to - from) * easeInOut(elapsed / duration)
}

import { useEffectEvent, useLayoutEffect } from 'react'

/** Runs this again and again for what no push tells of, as long as its page is in sight and the app in front. */
export function useRegularly(every: number, run: () => void): void {
  const latest = useEffectEvent(run)
  // A hidden page keeps its effects, but for its layout effects.
  useLayoutEffect(() => {
    const timer = setInterval(() => document.visibilityState === 'visible' && latest(), every)
    return () => clearInterval(timer)
  }, [every])
}

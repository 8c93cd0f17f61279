import { useEffect, useState } from 'react'
import { wantsLessMotion } from '../../../lib/motion'

/** The milliseconds since something began, until it ends; all of them at once for people who asked for less motion. */
export function useElapsed(duration: number, began?: unknown): number {
  const [elapsed, setElapsed] = useState({ began, time: 0 })
  useEffect(() => {
    const isStill = wantsLessMotion()
    const start = performance.now()
    let frame = requestAnimationFrame(function tick(now) {
      const time = isStill ? duration : Math.min(duration, Math.max(0, now - start))
      setElapsed({ began, time })
      if (time < duration) frame = requestAnimationFrame(tick)
    })
    return () => cancelAnimationFrame(frame)
  }, [duration, began])
  return elapsed.began === began ? elapsed.time : 0
}

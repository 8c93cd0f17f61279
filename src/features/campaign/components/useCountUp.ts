import { useEffect, useState } from 'react'

/** Slow at both ends, like the rows that move meanwhile. */
const easeInOut = (progress: number) => (progress < 0.5 ? 4 * progress ** 3 : 1 - (2 - 2 * progress) ** 3 / 2)

/** A number on its way to another; at once there for people who asked for less motion. */
export function useCountUp(from: number, to: number, duration: number): number {
  const [value, setValue] = useState(from)
  useEffect(() => {
    if (from === to) return
    const isStill = window.matchMedia('(prefers-reduced-motion: reduce)').matches
    const start = performance.now()
    let frame = requestAnimationFrame(function step(time) {
      const progress = isStill ? 1 : Math.min(1, Math.max(0, (time - start) / duration))
      setValue(from + (to - from) * easeInOut(progress))
      if (progress < 1) frame = requestAnimationFrame(step)
    })
    return () => cancelAnimationFrame(frame)
  }, [from, to, duration])
  return value
}

import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { scrollerAround } from './scrollerAround'

interface NearEndArgs {
  /** Whether there is more, and nothing on its way. */
  readonly isDue: boolean
  /** In pixels: how far below what is in sight the end counts as near. */
  readonly reach: number
  readonly onNear: () => void
}

/** Lets a list go on before its end comes into sight. The ref goes to what stands at that end. */
export function useNearEnd({ isDue, reach, onNear }: NearEndArgs): RefObject<HTMLDivElement | null> {
  const end = useRef<HTMLDivElement>(null)
  const goOn = useEffectEvent(onNear)
  useEffect(() => {
    if (!end.current || !isDue) return
    // Several changes may come at once, the last one last.
    const observer = new IntersectionObserver((changes) => changes.at(-1)?.isIntersecting && goOn(), {
      root: scrollerAround(end.current),
      rootMargin: `${reach}px`,
    })
    observer.observe(end.current)
    return () => observer.disconnect()
  }, [isDue, reach])
  return end
}

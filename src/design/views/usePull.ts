import { useEffect, useEffectEvent, useState } from 'react'

/** In pixels: how far a finger takes the indicator along, and from where on it lets go into a refresh. */
const longestPull = 96
const neededPull = 56

interface PullArgs {
  scroller: HTMLElement | null
  /** Gets `--pull`: how far it has come. */
  indicator: HTMLElement | null
  /** The list begins at its end, and is pulled up there. */
  isReversed?: boolean
  onPull: () => Promise<unknown>
}

/** Loads a list again that is pulled beyond its beginning. Returns whether it loads. */
export function usePull({ scroller, indicator, isReversed = false, onPull }: PullArgs): boolean {
  const [isLoading, setLoading] = useState(false)
  const load = useEffectEvent(() => {
    setLoading(true)
    void onPull().finally(() => setLoading(false))
  })

  useEffect(() => {
    if (!scroller) return
    const direction = isReversed ? -1 : 1
    let start: Touch | undefined
    let pulled = 0
    const pull = (distance: number) => {
      pulled = Math.max(0, Math.min(distance, longestPull))
      indicator?.style.setProperty('--pull', `${pulled}px`)
    }
    const isAtBeginning = () => direction * scroller.scrollTop <= 0
    const begin = ({ touches }: TouchEvent) => {
      start = isAtBeginning() && touches.length === 1 ? touches[0] : undefined
    }
    const move = (event: TouchEvent) => {
      const [touch] = event.touches
      if (!start || !touch) return
      const distance = direction * (touch.clientY - start.clientY)
      const aside = Math.abs(touch.clientX - start.clientX)
      // The first movement says whether this is a pull or a scroll, which may be that of a row of photos.
      if (distance <= aside && pulled === 0) start = undefined
      else if (event.cancelable) {
        event.preventDefault()
        pull(distance / 2)
      }
    }
    const end = () => {
      if (pulled >= neededPull) load()
      start = undefined
      pull(0)
    }
    // Only at the beginning: elsewhere a finger would have to wait for the page before it scrolls.
    const follow = () => {
      if (isAtBeginning()) scroller.addEventListener('touchmove', move, { signal, passive: false })
      else scroller.removeEventListener('touchmove', move)
    }
    const listening = new AbortController()
    const { signal } = listening
    follow()
    scroller.addEventListener('scroll', follow, { signal, passive: true })
    scroller.addEventListener('touchstart', begin, { signal, passive: true })
    scroller.addEventListener('touchend', end, { signal })
    scroller.addEventListener('touchcancel', end, { signal })
    return () => listening.abort()
  }, [scroller, indicator, isReversed])
  return isLoading
}

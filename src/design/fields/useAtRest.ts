import { type RefObject, useEffect, useEffectEvent } from 'react'

/** When it hasn't moved for so long, in milliseconds. */
const stillAfter = 150
const touches = ['touchstart', 'touchend', 'touchcancel']

/** Calls when what scrolls has come to rest, and no finger holds it. Not every browser tells that by itself. */
export function useAtRest(scroller: RefObject<HTMLElement | null>, onRest: () => void): void {
  const rest = useEffectEvent(onRest)
  useEffect(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined
    let isHeld = false
    const listening = new AbortController()
    const follow = ({ type }: Event) => {
      if (touches.includes(type)) isHeld = type === 'touchstart'
      clearTimeout(waiting)
      if (!isHeld) waiting = setTimeout(rest, stillAfter)
    }
    for (const type of ['scroll', ...touches])
      scroller.current?.addEventListener(type, follow, { passive: true, signal: listening.signal })
    return () => {
      clearTimeout(waiting)
      listening.abort()
    }
  }, [scroller])
}

import { useLayoutEffect, useState } from 'react'

/** Newer entries wait while somebody reads further down: what they read doesn't move away. */
export function useCalmIds(ids: readonly number[], scroller: HTMLElement): readonly number[] {
  const [newest] = ids
  const [first, setFirst] = useState(newest)
  // The position is read only while entries wait: a changed page is laid out at once for it, whenever it scrolls.
  useLayoutEffect(() => {
    if (first === newest) return
    const show = () => {
      if (scroller.scrollTop <= scroller.clientHeight / 2) setFirst(newest)
    }
    show()
    scroller.addEventListener('scroll', show, { passive: true })
    return () => scroller.removeEventListener('scroll', show)
  }, [scroller, first, newest])
  const start = first === undefined ? 0 : ids.indexOf(first)
  return start > 0 ? ids.slice(start) : ids
}

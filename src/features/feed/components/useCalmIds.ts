import { type RefObject, useEffect, useState } from 'react'
import { scrollerAround } from '../../../design/views/scrollerAround'

/** Newer entries wait while somebody reads further down: what they read doesn't move away. */
export function useCalmIds(
  ids: readonly number[],
  /** What they stand in. */
  content: RefObject<Element | null>,
): readonly number[] {
  const [newest] = ids
  const [first, setFirst] = useState(newest)
  // The position is read only while entries wait: a changed page is laid out at once for it, whenever it scrolls.
  useEffect(() => {
    if (first === newest || !content.current) return
    const scroller = scrollerAround(content.current)
    const show = () => {
      if (scroller.scrollTop <= scroller.clientHeight / 2) setFirst(newest)
    }
    show()
    scroller.addEventListener('scroll', show, { passive: true })
    return () => scroller.removeEventListener('scroll', show)
  }, [content, first, newest])
  const start = first === undefined ? 0 : ids.indexOf(first)
  return start > 0 ? ids.slice(start) : ids
}

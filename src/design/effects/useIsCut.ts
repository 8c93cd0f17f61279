import { type ReactNode, type RefObject, useLayoutEffect, useState } from 'react'
import { flushSync } from 'react-dom'

/**
 * Whether a text has more lines than its box shows, known before it is first seen. For an expanded one that stays as
 * it was before.
 */
export function useIsCut(box: RefObject<HTMLElement | null>, text: ReactNode, isExpanded: boolean): boolean {
  const [isCut, setIsCut] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text can be longer in a box of the same size
  useLayoutEffect(() => {
    const element = box.current
    if (!element || isExpanded) return
    // The observer runs between layout and paint: asking here would lay out a page that others are still changing.
    const observer = new ResizeObserver(() =>
      flushSync(() => setIsCut(element.scrollHeight > element.clientHeight + 1)),
    )
    observer.observe(element)
    return () => observer.disconnect()
  }, [box, text, isExpanded])
  return isCut
}

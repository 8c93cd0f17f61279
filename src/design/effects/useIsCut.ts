import { type RefObject, useEffect, useState } from 'react'

/** Whether a text has more lines than its box shows. An expanded one keeps the answer from before. */
export function useIsCut(text: RefObject<HTMLElement | null>, isExpanded: boolean): boolean {
  const [isCut, setIsCut] = useState(false)
  useEffect(() => {
    const element = text.current
    if (!element || isExpanded) return
    const observer = new ResizeObserver(() => setIsCut(element.scrollHeight > element.clientHeight + 1))
    observer.observe(element)
    return () => observer.disconnect()
  }, [text, isExpanded])
  return isCut
}

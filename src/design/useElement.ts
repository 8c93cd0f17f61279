import { useCallback, useState } from 'react'

/**
 * An element, once it is there: `const [scroller, ref] = useElement()`. It stays known while its page is covered, so
 * that a virtual list in it keeps its place.
 */
export function useElement<Found extends Element = HTMLElement>() {
  const [element, setElement] = useState<Found | null>(null)
  const ref = useCallback((found: Found | null) => {
    if (found) setElement(found)
  }, [])
  return [element, ref] as const
}

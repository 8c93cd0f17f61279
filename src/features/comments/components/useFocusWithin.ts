import { type FocusEvent, useEffect, useRef, useState } from 'react'

/**
 * Whether the focus is in an element, which gets the two handlers. When a press takes it away, that shows only after
 * the press: otherwise what is pressed could move away under the pointer.
 */
export function useFocusWithin() {
  const [isWithin, setWithin] = useState(false)
  const isPressed = useRef(false)
  const hasLeft = useRef(false)
  useEffect(() => {
    if (!isWithin) return
    const listening = new AbortController()
    const options = { capture: true, signal: listening.signal }
    const press = () => {
      isPressed.current = true
    }
    const release = () => {
      isPressed.current = false
      // After the click, which comes next.
      setTimeout(() => hasLeft.current && setWithin(false))
    }
    window.addEventListener('mousedown', press, options)
    window.addEventListener('mouseup', release, options)
    window.addEventListener('dragend', release, options)
    return () => listening.abort()
  }, [isWithin])
  return {
    isWithin,
    onFocus() {
      hasLeft.current = false
      setWithin(true)
    },
    onBlur({ currentTarget, relatedTarget }: FocusEvent) {
      hasLeft.current = !currentTarget.contains(relatedTarget)
      if (hasLeft.current && !isPressed.current) setWithin(false)
    },
  }
}

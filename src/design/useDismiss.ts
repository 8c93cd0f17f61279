import { useLayoutEffect, useRef } from 'react'

/** How soon a second tap follows the first, in milliseconds. */
const doubleTap = 300

/**
 * What a press beside something that has opened does: it closes it. The second tap of a double tap doesn't, for it was
 * meant for the button that the layer now covers.
 */
export function useDismiss(open: boolean, onClose: () => void) {
  const openedAt = useRef(0)
  useLayoutEffect(() => {
    if (open) openedAt.current = performance.now()
  }, [open])
  return (event?: { readonly type?: string }) => {
    const isSecondTap = event?.type === 'click' && performance.now() < openedAt.current + doubleTap
    if (!isSecondTap) onClose()
  }
}

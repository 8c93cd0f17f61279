import { useEffect } from 'react'

/**
 * In Safari a click gives a button no focus, but what it stands in. A dialog that the button opens couldn't give it
 * back, and the next Tab would begin at the top of the page. Where a press leaves a field the focus, that keeps it.
 */
export const useFocusOnPress = () => useEffect(watchPresses, [])

function watchPresses() {
  const listening = new AbortController()
  const focus = ({ target }: MouseEvent) => {
    const button = target instanceof Element && target.closest('button')
    const { activeElement } = document
    if (button && button !== activeElement && activeElement?.contains(button))
      button.focus({ preventScroll: true, focusVisible: false })
  }
  // Before the button does what it is there for.
  window.addEventListener('click', focus, { capture: true, signal: listening.signal })
  return () => listening.abort()
}

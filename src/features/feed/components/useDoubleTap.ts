import { type MouseEvent, useRef } from 'react'

/** How long a tap waits for a second one, in milliseconds. */
const patience = 250

/**
 * Hears two quick taps on an area, as its `onClickCapture`. A single tap on a picture or a text reaches it a moment
 * later; buttons and links never wait.
 */
export function useDoubleTap(onDoubleTap: (() => void) | undefined) {
  const first = useRef<ReturnType<typeof setTimeout>>(undefined)
  return (event: MouseEvent<HTMLElement>) => {
    const target = event.target as Element
    // Only fingers and mice count their clicks: keys don't, nor do the taps that are passed on below.
    if (!onDoubleTap || event.detail === 0 || !event.currentTarget.contains(target)) return
    if (target.closest('a, button') && !(target instanceof HTMLImageElement)) return
    event.stopPropagation()
    if (first.current !== undefined) {
      clearTimeout(first.current)
      first.current = undefined
      onDoubleTap()
      return
    }
    first.current = setTimeout(() => {
      first.current = undefined
      target.dispatchEvent(new window.MouseEvent('click', { bubbles: true }))
    }, patience)
  }
}

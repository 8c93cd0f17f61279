import { type Touch, type TouchEvent, useRef } from 'react'

/** How far a finger moves aside to turn to what is next, in pixels. */
const neededSwipe = 60

/** Turns to what is next or before when a finger moves aside: for an element that doesn't scroll that way. */
export function useSwipe(onSwipe: (step: -1 | 1) => void) {
  const start = useRef<Touch>(undefined)
  return {
    onTouchStart: ({ touches }: TouchEvent) => {
      start.current = touches.length === 1 ? touches[0] : undefined
    },
    onTouchEnd: ({ changedTouches }: TouchEvent) => {
      const end = changedTouches[0]
      if (!start.current || !end) return
      const aside = end.clientX - start.current.clientX
      const down = Math.abs(end.clientY - start.current.clientY)
      if (Math.abs(aside) > Math.max(neededSwipe, 2 * down)) onSwipe(aside < 0 ? 1 : -1)
    },
  }
}

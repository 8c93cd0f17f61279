import { type PointerEvent, useEffect, useRef } from 'react'

const holdTime = 500
/** In pixels: a finger that moves further scrolls. */
const tremble = 10

/** Some browsers press what lies under the finger once more when it leaves: by now that may be a menu. */
function ignoreNextClick() {
  const end = new AbortController()
  const options = { capture: true, signal: end.signal }
  const ignore = (event: Event) => {
    event.stopPropagation()
    end.abort()
  }
  window.addEventListener('click', ignore, options)
  window.addEventListener('pointerdown', () => end.abort(), options)
}

/** Hears a finger that stays where it is. What it gives goes on the element. */
export function useLongPress(onLongPress: () => void) {
  const hold = useRef<{ x: number; y: number; timer: ReturnType<typeof setTimeout> }>(undefined)
  const end = () => clearTimeout(hold.current?.timer)
  useEffect(() => () => clearTimeout(hold.current?.timer), [])
  const press = () => {
    ignoreNextClick()
    onLongPress()
  }
  return {
    onPointerDown({ pointerType, clientX: x, clientY: y }: PointerEvent) {
      end()
      if (pointerType === 'touch') hold.current = { x, y, timer: setTimeout(press, holdTime) }
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      const { x = 0, y = 0 } = hold.current ?? {}
      if (Math.hypot(clientX - x, clientY - y) > tremble) end()
    },
    onPointerUp: end,
    onPointerCancel: end,
  }
}

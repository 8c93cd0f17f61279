import { useCallback, useLayoutEffect, useRef } from 'react'
import { canMove } from '../../../navigation/transitions'

const tiles = () => [...document.querySelectorAll<HTMLElement>('[data-athlete]')]

/**
 * Lets athletes glide to where a change puts them, so that everybody sees who has changed places. To be called right
 * before it: `athleteId` is the one under the finger, who finds their way by themselves.
 */
export function useGliding(places: unknown): (athleteId?: number) => void {
  const before = useRef<Map<string | undefined, DOMRect>>(undefined)
  useLayoutEffect(() => {
    const known = before.current
    before.current = undefined
    if (!known || !places) return
    for (const tile of tiles()) {
      const old = known.get(tile.dataset.athlete)
      if (!old) continue
      const { left, top } = tile.getBoundingClientRect()
      const [x, y] = [old.left - left, old.top - top]
      // Athletes who come from somewhere out of sight, or go there, just appear.
      if ((x === 0 && y === 0) || Math.abs(y) > window.innerHeight) continue
      tile.parentElement?.animate([{ transform: `translate(${x}px, ${y}px)` }, { transform: 'none' }], {
        duration: 250,
        easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
      })
    }
  }, [places])
  return useCallback((athleteId) => {
    if (!canMove()) return
    before.current = new Map(tiles().map((tile) => [tile.dataset.athlete, tile.getBoundingClientRect()]))
    before.current.delete(String(athleteId))
  }, [])
}

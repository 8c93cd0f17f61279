import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'

interface SteadyRowsArgs {
  /** Begins at its end, and counts from there, below zero. */
  scroller: HTMLElement | null
  /** Holds the rows, each with its `data-key`. */
  content: RefObject<HTMLElement | null>
  /** Gets the uppermost row in sight, whenever another may be. */
  onLook: (first: HTMLElement | undefined) => void
}

/** Closer than this to its end, in pixels, the list follows what comes. */
const nearEnd = 24

/**
 * Keeps the rows that are in sight where they are, whatever comes, goes or grows around them. Gives the height of every
 * row that was ever drawn.
 */
export function useSteadyRows({ scroller, content, onLook }: SteadyRowsArgs): ReadonlyMap<string, number> {
  const [heights] = useState(() => new Map<string, number>())
  /** The uppermost row in sight, and how far its end is from the list's. */
  const held = useRef<{ row: HTMLElement; fromEnd: number }>(undefined)

  const look = useEffectEvent(() => {
    if (!scroller) return
    const room = scroller.getBoundingClientRect()
    held.current = undefined
    for (const row of scroller.querySelectorAll<HTMLElement>('[data-key]')) {
      const { bottom, height } = row.getBoundingClientRect()
      heights.set(row.dataset.key ?? '', height)
      if (!held.current && bottom > room.top) held.current = { row, fromEnd: bottom - room.bottom }
    }
    onLook(held.current?.row)
  })

  useEffect(() => {
    scroller?.addEventListener('scroll', look, { passive: true })
    return () => scroller?.removeEventListener('scroll', look)
  }, [scroller])

  useLayoutEffect(() => {
    if (!scroller || !content.current) return
    const observer = new ResizeObserver(() => {
      const { row, fromEnd } = held.current ?? {}
      if (scroller.scrollTop < -nearEnd && row?.isConnected && fromEnd !== undefined)
        scroller.scrollTop +=
          row.getBoundingClientRect().bottom - scroller.getBoundingClientRect().bottom - fromEnd
      look()
    })
    observer.observe(content.current)
    return () => observer.disconnect()
  }, [scroller, content])

  return heights
}

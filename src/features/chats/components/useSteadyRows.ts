import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'

interface SteadyRowsArgs {
  /** Begins at its end, and counts from there, below zero. */
  scroller: HTMLElement | null
  /** Holds the rows, each with its `data-time`. */
  content: RefObject<HTMLElement | null>
  /** Whether somebody scrolls. */
  isMoving: boolean
  /** Gets the uppermost row in sight, whenever another may be. */
  onLook: (first: HTMLElement | undefined) => void
}

/** Closer than this to its end, in pixels, the list follows what comes. */
const nearEnd = 24

/** Keeps the rows that are in sight where they are, whatever comes, goes or grows around them. */
export function useSteadyRows({ scroller, content, isMoving, onLook }: SteadyRowsArgs): void {
  /** The uppermost row in sight, how far its end is from the list's, how long the list is, and where it stands. */
  const held = useRef<{ row: HTMLElement; fromEnd: number; length: number; place: number }>(undefined)

  const look = useEffectEvent(() => {
    if (!scroller) return
    const room = scroller.getBoundingClientRect()
    const rows = [...scroller.querySelectorAll<HTMLElement>('[data-time]')]
    const row = rows.find((each) => each.getBoundingClientRect().bottom > room.top)
    const { top = 0, bottom = 0 } = row?.getBoundingClientRect() ?? {}
    const { scrollHeight: length, scrollTop: place } = scroller
    held.current =
      row && top < room.bottom ? { row, fromEnd: bottom - room.bottom, length, place } : undefined
    onLook(row)
  })

  const follow = useEffectEvent(() => {
    const known = held.current
    if (!scroller || !known || scroller.scrollHeight === known.length) return look()
    // More has come since the last frame, and the row will be held in a moment: only as far as this went, it goes along.
    known.fromEnd -= scroller.scrollTop - known.place
    known.place = scroller.scrollTop
  })

  const hold = useEffectEvent(() => {
    if (!scroller || !held.current || scroller.scrollTop >= -nearEnd) return
    const { row, fromEnd, length } = held.current
    if (row.isConnected)
      scroller.scrollTop +=
        row.getBoundingClientRect().bottom - scroller.getBoundingClientRect().bottom - fromEnd
    // So much has come at once that the row isn't drawn any more.
    else scroller.scrollTop += length - scroller.scrollHeight
  })

  useEffect(() => {
    scroller?.addEventListener('scroll', follow, { passive: true })
    return () => scroller?.removeEventListener('scroll', follow)
  }, [scroller])

  // After a leap, the rows in sight are drawn only now.
  useEffect(() => {
    if (!isMoving) look()
  }, [isMoving])

  useLayoutEffect(() => {
    if (!scroller || !content.current) return
    const observer = new ResizeObserver(() => {
      hold()
      look()
    })
    observer.observe(content.current)
    return () => observer.disconnect()
  }, [scroller, content])
}

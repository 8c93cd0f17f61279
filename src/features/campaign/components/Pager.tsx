import { type PointerEvent, type ReactNode, useDeferredValue, useEffect, useRef, useState } from 'react'
import styles from './Pager.module.css'

export interface PagerPage {
  /** Says what the page shows, for its dot. */
  readonly label: string
  readonly content: ReactNode
}

/** Pages beside each other, each as wide as the pager: swiped, dragged with a mouse, or picked by their dots. */
export function Pager({ label, pages }: { label: string; pages: readonly PagerPage[] }) {
  const row = useRef<HTMLDivElement>(null)
  const [current, setCurrent] = useState(0)
  const drag = useMouseDrag(row)
  // The page in sight comes first, the others as soon as there is time.
  const areOthersDue = useDeferredValue(true, false)
  const go = (index: number) => row.current?.scrollTo({ left: index * row.current.clientWidth })
  return (
    <section className={styles.pager} aria-label={label}>
      <div
        ref={row}
        className={styles.row}
        {...drag}
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) => {
          // A page that is put away has no width.
          if (clientWidth > 0) setCurrent(Math.round(scrollLeft / clientWidth))
        }}
      >
        {pages.map(({ label, content }, index) => (
          <div key={label} className={styles.page} inert={index !== current}>
            {(areOthersDue || index === current) && content}
          </div>
        ))}
      </div>
      <div className={styles.dots}>
        {pages.map(({ label }, index) => (
          <button
            key={label}
            type="button"
            className={styles.dot}
            aria-label={label}
            aria-current={index === current}
            onClick={() => go(index)}
          />
        ))}
      </div>
    </section>
  )
}

/** So far a press may move and still be a click. */
const slop = 6

/** Fingers scroll by themselves; this lets a mouse take hold of a row too. */
function useMouseDrag(row: React.RefObject<HTMLDivElement | null>) {
  const start = useRef<{ readonly x: number; readonly left: number }>(undefined)
  const hasMoved = useRef(false)

  useEffect(() => {
    const element = row.current
    // The end of a drag isn't a click.
    const onClick = (event: MouseEvent) => {
      if (hasMoved.current) event.stopPropagation()
      hasMoved.current = false
    }
    element?.addEventListener('click', onClick, true)
    return () => element?.removeEventListener('click', onClick, true)
  }, [row])

  return {
    onPointerDown({ pointerType, button, clientX, currentTarget }: PointerEvent<HTMLDivElement>) {
      hasMoved.current = false
      if (pointerType === 'mouse' && button === 0)
        start.current = { x: clientX, left: currentTarget.scrollLeft }
    },
    onPointerMove({ clientX, currentTarget, pointerId }: PointerEvent<HTMLDivElement>) {
      if (!start.current) return
      const moved = start.current.x - clientX
      if (!hasMoved.current && Math.abs(moved) < slop) return
      if (!hasMoved.current) currentTarget.setPointerCapture(pointerId)
      hasMoved.current = true
      currentTarget.dataset.dragged = ''
      currentTarget.scrollLeft = start.current.left + moved
    },
    onPointerUp: ({ currentTarget, clientX }: PointerEvent<HTMLDivElement>) => {
      const { x = clientX, left = currentTarget.scrollLeft } = start.current ?? {}
      start.current = undefined
      if (!hasMoved.current) return
      const { clientWidth } = currentTarget
      const from = Math.round(left / clientWidth)
      // A short pull turns the page already.
      const to = Math.abs(x - clientX) > clientWidth / 6 ? from + Math.sign(x - clientX) : from
      delete currentTarget.dataset.dragged
      currentTarget.scrollTo({ left: to * clientWidth })
    },
  }
}

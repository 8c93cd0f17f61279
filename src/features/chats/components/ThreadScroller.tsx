import { type ReactNode, type RefObject, useCallback, useEffect, useRef, useState } from 'react'
import { scrollToTop } from '../../../design/effects/scrollToTop'
import { ScrollArrow } from '../../../design/tables/ScrollArrow'
import { useElement } from '../../../design/useElement'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { usePull } from '../../../design/views/usePull'
import { rowsNear } from '../../../lib/rowsNear'
import { DateDivider } from './DateDivider'
import styles from './ThreadScroller.module.css'
import { useSteadyRows } from './useSteadyRows'

export interface ThreadRow {
  readonly key: string
  /** Of the message, or of the one that it answers. */
  readonly time: number
}

interface ThreadScrollerProps<Row extends ThreadRow> {
  /** For screen readers. */
  label: string
  /** The newest last. */
  rows: readonly Row[]
  draw: (row: Row) => ReactNode
  /** Stands above the first row. */
  beginning: ReactNode
  /** Called while the oldest row is nearly in sight. */
  onNearStart: () => void
  /** Loads the newest rows again. */
  onPull: () => Promise<unknown>
  /** The element that scrolls. */
  ref: RefObject<HTMLDivElement | null>
}

/** Of a row that was never drawn. */
const usualHeight = 84
/** How far beyond the edges rows are drawn, so that a quick thumb finds them there. */
const reach = 1500
/** After so many pixels other rows are drawn. */
const step = 500

/** Whoever scrolls wants to read. */
function putKeyboardAway() {
  const { activeElement } = document
  if (activeElement instanceof HTMLTextAreaElement) activeElement.blur()
}

/** A long list that is read from its end. Only rows near those in sight are drawn. */
export function ThreadScroller<Row extends ThreadRow>(props: ThreadScrollerProps<Row>) {
  const { label, rows, draw, beginning, onNearStart, onPull, ref } = props
  const [scroller, setScroller] = useState<HTMLDivElement | null>(null)
  const attach = useCallback(
    (element: HTMLDivElement | null) => {
      ref.current = element
      setScroller(element)
    },
    [ref],
  )
  const content = useRef<HTMLDivElement>(null)
  /** How far from the end the list is read, in steps. */
  const [place, setPlace] = useState(0)
  const [day, setDay] = useState<number>()
  const isMoving = useIsMoving(scroller)
  const [indicator, indicatorRef] = useElement()
  const isLoading = usePull({ scroller, indicator, isReversed: true, onPull })

  const heights = useSteadyRows({
    scroller,
    content,
    onLook(first) {
      if (!scroller) return
      if (first) setDay(Number(first.dataset.time))
      const { scrollTop, scrollHeight, clientHeight } = scroller
      setPlace(Math.floor(-scrollTop / step))
      const length = scrollHeight - clientHeight
      if (length + scrollTop <= Math.min(0.7 * length, 2 * window.innerHeight)) onNearStart()
    },
  })
  const all = rows.map(({ key }) => heights.get(key) ?? usualHeight)
  const end = all.reduce((sum, height) => sum + height, 0) - place * step
  const near = rowsNear(all, end - (scroller?.clientHeight ?? 0) - step - reach, end + reach)

  return (
    <div className={styles.frame}>
      <div
        ref={attach}
        className={styles.scroller}
        role="log"
        // Old messages come in while one reads back: they are no news.
        aria-live="off"
        aria-label={label}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
        tabIndex={0}
        onTouchMove={putKeyboardAway}
      >
        <div ref={content} className={styles.content}>
          {beginning}
          <div style={{ height: near.above }} />
          {rows.slice(near.start, near.end).map((row) => (
            <div key={row.key} data-key={row.key} data-time={row.time}>
              {draw(row)}
            </div>
          ))}
          <div style={{ height: near.below }} />
        </div>
      </div>
      <div className={isMoving ? styles.shownDay : styles.day} aria-hidden="true">
        {day !== undefined && <DateDivider time={day} />}
      </div>
      <div ref={indicatorRef} className={isLoading ? styles.loading : styles.pulled} aria-hidden={!isLoading}>
        <HXLoadingIndicator size={24} />
      </div>
      <ScrollArrow scroller={scroller} onPressed={() => scroller && scrollToTop(scroller)} />
    </div>
  )
}

/** Whether somebody scrolls, somewhere between the two ends. */
function useIsMoving(scroller: HTMLElement | null): boolean {
  const [isMoving, setMoving] = useState(false)
  useEffect(() => {
    if (!scroller) return
    let rest: ReturnType<typeof setTimeout>
    const move = () => {
      const { scrollTop, scrollHeight, clientHeight } = scroller
      setMoving(scrollTop < 0 && scrollTop > clientHeight - scrollHeight)
      clearTimeout(rest)
      rest = setTimeout(() => setMoving(false), 500)
    }
    scroller.addEventListener('scroll', move, { passive: true })
    return () => {
      clearTimeout(rest)
      scroller.removeEventListener('scroll', move)
    }
  }, [scroller])
  return isMoving
}

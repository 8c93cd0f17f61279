import { type ReactNode, type RefObject, useCallback, useEffect, useRef, useState } from 'react'
import { scrollToTop } from '../../../design/effects/scrollToTop'
import { ScrollArrow } from '../../../design/tables/ScrollArrow'
import { useElement } from '../../../design/useElement'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { LongColumn } from '../../../design/views/LongColumn'
import { usePull } from '../../../design/views/usePull'
import { DateDivider } from './DateDivider'
import styles from './ThreadScroller.module.css'
import { useSteadyRows } from './useSteadyRows'

export interface ThreadRow {
  readonly key: string
  /** Of the message, or of the one that it replies to. */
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

/** Closes the keyboard for somebody who scrolls, and so wants to read. */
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
  const [day, setDay] = useState<number>()
  const isMoving = useIsMoving(scroller)
  const [indicator, indicatorRef] = useElement()
  const isLoading = usePull({ scroller, indicator, isReversed: true, onPull })

  useSteadyRows({
    scroller,
    content,
    isMoving,
    onLook(first) {
      if (!scroller) return
      if (first) setDay(Number(first.dataset.time))
      const { scrollTop, scrollHeight, clientHeight } = scroller
      const length = scrollHeight - clientHeight
      if (length + scrollTop <= Math.min(0.7 * length, 2 * window.innerHeight)) onNearStart()
    },
  })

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
          <LongColumn
            rows={rows}
            keyOf={({ key }) => key}
            usualHeight={84}
            draw={(row) => <div data-time={row.time}>{draw(row)}</div>}
          />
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

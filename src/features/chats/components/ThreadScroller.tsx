import {
  type ReactNode,
  type RefObject,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { ScrollArrow } from '../../../design/tables/ScrollArrow'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { usePull } from '../../../design/views/usePull'
import { rowsNear } from '../rowsNear'
import { DateDivider } from './DateDivider'
import styles from './ThreadScroller.module.css'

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
  /** The row to begin with, in place of the newest. */
  wantedKey?: string | undefined
  /** Called while the oldest row is nearly in sight. */
  onNearStart: () => void
  /** Loads the newest rows again. */
  onPull: () => Promise<unknown>
  /** The element that scrolls. */
  ref: RefObject<HTMLDivElement | null>
}

/** Closer than this to its end, in pixels, the list follows what comes. */
const nearEnd = 24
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

/**
 * A long list that is read from its end. What is in sight stays where it is, whatever comes, goes or grows around it.
 * Only rows near it are drawn.
 */
export function ThreadScroller<Row extends ThreadRow>(props: ThreadScrollerProps<Row>) {
  const { label, rows, draw, beginning, wantedKey, onNearStart, onPull, ref } = props
  const [scroller, setScroller] = useState<HTMLDivElement | null>(null)
  const attach = useCallback(
    (element: HTMLDivElement | null) => {
      ref.current = element
      setScroller(element)
    },
    [ref],
  )
  const content = useRef<HTMLDivElement>(null)
  const [heights] = useState(() => new Map<string, number>())
  /** How far from the end the list is read, in steps. */
  const [place, setPlace] = useState(0)
  /** The uppermost row in sight, and how far its end is from the list's. */
  const held = useRef<{ row: Element; fromEnd: number }>(undefined)
  /** The row on the way to which the list is. */
  const awaited = useRef<string>(undefined)
  const [day, setDay] = useState<number>()
  const [isMoving, setMoving] = useState(false)
  const isLoading = usePull({ scroller, isReversed: true, onPull })

  const heightOf = ({ key }: ThreadRow) => heights.get(key) ?? usualHeight
  const at = place * step
  const near = rowsNear(rows.map(heightOf), at - reach, at + (scroller?.clientHeight ?? 0) + step + reach)

  const look = useEffectEvent(() => {
    const list = ref.current
    if (!list) return
    const room = list.getBoundingClientRect()
    held.current = undefined
    for (const row of list.querySelectorAll<HTMLElement>('[data-key]')) {
      const { key = '', time } = row.dataset
      const { top, bottom, height } = row.getBoundingClientRect()
      heights.set(key, height)
      if (key === awaited.current) {
        awaited.current = undefined
        list.scrollTop += (top + bottom - room.top - room.bottom) / 2
        return
      }
      if (held.current || bottom <= room.top) continue
      held.current = { row, fromEnd: bottom - room.bottom }
      setDay(Number(time))
    }
    const { scrollTop, scrollHeight, clientHeight } = list
    setPlace(Math.floor(-scrollTop / step))
    const length = scrollHeight - clientHeight
    if (length + scrollTop <= Math.min(0.7 * length, 2 * window.innerHeight)) onNearStart()
  })

  useEffect(() => {
    if (!scroller) return
    let rest: ReturnType<typeof setTimeout>
    const move = () => {
      look()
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

  useLayoutEffect(() => {
    if (!scroller || !content.current) return
    const observer = new ResizeObserver(() => {
      const { row, fromEnd } = held.current ?? {}
      if (scroller.scrollTop < -nearEnd && row?.isConnected && fromEnd !== undefined) {
        const { bottom } = row.getBoundingClientRect()
        scroller.scrollTop += bottom - scroller.getBoundingClientRect().bottom - fromEnd
      }
      look()
    })
    observer.observe(content.current)
    return () => observer.disconnect()
  }, [scroller])

  const show = useEffectEvent((key: string) => {
    const index = rows.findIndex((row) => row.key === key)
    const after = rows.slice(index + 1).reduce((sum, row) => sum + heightOf(row), 0)
    const room = scroller?.clientHeight ?? 0
    // The newest ones are in sight anyway.
    if (after < room / 2) return
    // Only about there, since most rows on the way were never drawn.
    scroller?.scrollTo({ top: room / 2 - after, behavior: 'instant' })
    awaited.current = key
  })
  const isThere = rows.some(({ key }) => key === wantedKey)
  useEffect(() => {
    if (scroller && isThere && wantedKey) show(wantedKey)
  }, [scroller, isThere, wantedKey])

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
      <div className={isLoading ? styles.loading : styles.pulled} aria-hidden={!isLoading}>
        <HXLoadingIndicator size={24} />
      </div>
      <ScrollArrow scroller={scroller} onPressed={() => scroller?.scrollTo({ top: 0, behavior: 'smooth' })} />
    </div>
  )
}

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
import { DateDivider } from './DateDivider'
import styles from './ThreadScroller.module.css'
import { usePull } from './usePull'
import { createSight, SightContext, useSight } from './useSight'

interface ThreadScrollerProps {
  /** For screen readers. */
  label: string
  /** Called while the oldest row is nearly in sight. */
  onNearStart: () => void
  /** Loads the newest rows again. */
  onPull: () => Promise<unknown>
  /** `ThreadRow`s, the newest last. */
  children: ReactNode
  /** The element that scrolls. */
  ref: RefObject<HTMLDivElement | null>
}

const fromEndOf = (row: Element, list: Element) =>
  row.getBoundingClientRect().bottom - list.getBoundingClientRect().bottom

/** Closer than this to the newest row, the list follows what comes. */
const nearEnd = 24

/**
 * A long list that is read from its end. What is in sight stays where it is, whatever comes, goes or grows around it.
 * Only rows near it are drawn.
 */
export function ThreadScroller({ label, onNearStart, onPull, children, ref }: ThreadScrollerProps) {
  const [scroller, setScroller] = useState<HTMLDivElement | null>(null)
  const [sight] = useState(() => createSight(ref))
  const attach = useCallback(
    (element: HTMLDivElement | null) => {
      ref.current = element
      setScroller(element)
    },
    [ref],
  )
  const content = useRef<HTMLDivElement>(null)
  /** The uppermost row in sight, and how far its end is from the list's. */
  const held = useRef<{ row: Element; fromEnd: number }>(undefined)
  const [day, setDay] = useState<number>()
  const [isMoving, setMoving] = useState(false)

  const isLoading = usePull(scroller, onPull)

  const look = useEffectEvent(() => {
    const list = ref.current
    if (!list) return
    const { scrollTop, scrollHeight, clientHeight } = list
    const length = scrollHeight - clientHeight
    if (length + scrollTop <= Math.min(0.7 * length, 2 * window.innerHeight)) onNearStart()
    const { left, top, width } = list.getBoundingClientRect()
    const row = document.elementFromPoint(left + width / 2, top + 12)?.closest('[data-time]')
    if (!row) return
    held.current = { row, fromEnd: fromEndOf(row, list) }
    setDay(Number(row.getAttribute('data-time')))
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
        scroller.scrollTop += fromEndOf(row, scroller) - fromEnd
      }
      look()
    })
    observer.observe(content.current)
    return () => observer.disconnect()
  }, [scroller])

  return (
    <div className={styles.frame}>
      <div
        ref={attach}
        className={styles.scroller}
        role="log"
        aria-label={label}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
        tabIndex={0}
      >
        <div ref={content} className={styles.content}>
          <SightContext value={sight}>{children}</SightContext>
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

interface ThreadRowProps {
  /** Of the message, or of the one that it answers. */
  time: number
  /** It is among the newest, which show first. */
  isNewest: boolean
  /** The list begins with it. */
  isWanted: boolean
  children: ReactNode
}

export function ThreadRow({ time, isNewest, isWanted, children }: ThreadRowProps) {
  const { row, isNear, height } = useSight(isNewest, isWanted)
  return (
    <div ref={row} data-time={time} style={isNear ? undefined : { height }}>
      {isNear && children}
    </div>
  )
}

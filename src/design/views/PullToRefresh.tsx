import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import { HXLoadingIndicator } from './HXLoadingIndicator'
import styles from './PullToRefresh.module.css'

interface PullToRefreshProps {
  /** The indicator turns until this has ended. */
  onRefresh: () => Promise<unknown>
  /** What scrolls, for screen readers. */
  label: string
  children: ReactNode
}

/** How far a finger pulls the indicator out, in pixels, and from where on it lets go into a refresh. */
const longestPull = 96
const neededPull = 56

/** A scrolled area that loads again when it is pulled down at its top. */
export function PullToRefresh({ onRefresh, label, children }: PullToRefreshProps) {
  const scroller = useRef<HTMLElement>(null)
  const [isRefreshing, setRefreshing] = useState(false)
  const refresh = useEffectEvent(() => {
    setRefreshing(true)
    void onRefresh().finally(() => setRefreshing(false))
  })

  useEffect(() => {
    const element = scroller.current
    if (!element) return
    let start: Touch | undefined
    let pulled = 0
    const pull = (distance: number) => {
      pulled = Math.min(distance, longestPull)
      element.style.setProperty('--pull', `${pulled}px`)
    }
    const onStart = ({ touches }: TouchEvent) => {
      start = element.scrollTop <= 0 && touches.length === 1 ? touches[0] : undefined
    }
    const onMove = (event: TouchEvent) => {
      const [touch] = event.touches
      if (!start || !touch) return
      const distance = touch.clientY - start.clientY
      const aside = Math.abs(touch.clientX - start.clientX)
      // The first movement says whether this is a pull or a scroll, which may be that of a row of photos.
      if (distance <= aside && pulled === 0) start = undefined
      else if (event.cancelable) {
        event.preventDefault()
        pull(Math.max(0, distance / 2))
      }
    }
    const onEnd = () => {
      if (pulled >= neededPull) refresh()
      start = undefined
      pull(0)
    }
    element.addEventListener('touchstart', onStart, { passive: true })
    element.addEventListener('touchmove', onMove, { passive: false })
    element.addEventListener('touchend', onEnd)
    element.addEventListener('touchcancel', onEnd)
    return () => {
      element.removeEventListener('touchstart', onStart)
      element.removeEventListener('touchmove', onMove)
      element.removeEventListener('touchend', onEnd)
      element.removeEventListener('touchcancel', onEnd)
    }
  }, [])

  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
    <section ref={scroller} className={styles.scroller} tabIndex={0} aria-label={label}>
      <div className={`${styles.edge} ${isRefreshing ? styles.refreshing : ''}`} aria-hidden={!isRefreshing}>
        <span className={styles.indicator}>
          <HXLoadingIndicator size={24} />
        </span>
      </div>
      {children}
    </section>
  )
}

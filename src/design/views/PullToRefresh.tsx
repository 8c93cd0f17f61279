import type { ReactNode } from 'react'
import { useElement } from '../useElement'
import { HXLoadingIndicator } from './HXLoadingIndicator'
import styles from './PullToRefresh.module.css'
import { usePull } from './usePull'

interface PullToRefreshProps {
  /** The indicator turns until this has ended. */
  onRefresh: () => Promise<unknown>
  /** What scrolls, for screen readers. */
  label: string
  children: ReactNode
}

/** A scrolled area that loads again when it is pulled down at its top. */
export function PullToRefresh({ onRefresh, label, children }: PullToRefreshProps) {
  const [scroller, ref] = useElement()
  const [indicator, indicatorRef] = useElement()
  const isRefreshing = usePull({ scroller, indicator, onPull: onRefresh })
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
    <section ref={ref} className={styles.scroller} tabIndex={0} aria-label={label}>
      <div className={`${styles.edge} ${isRefreshing ? styles.refreshing : ''}`} aria-hidden={!isRefreshing}>
        <span ref={indicatorRef} className={styles.indicator}>
          <HXLoadingIndicator size={24} />
        </span>
      </div>
      {children}
    </section>
  )
}

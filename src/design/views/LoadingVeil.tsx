import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { HXLoadingIndicator } from './HXLoadingIndicator'
import styles from './LoadingVeil.module.css'

interface LoadingVeilProps {
  isLoading: boolean
  children: ReactNode
}

/** Darkens a page while something runs that it has to wait for. What had the focus has it again afterwards. */
export function LoadingVeil({ isLoading, children }: LoadingVeilProps) {
  const page = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const focused = document.activeElement
    if (!isLoading || !(focused instanceof HTMLElement) || !page.current?.contains(focused)) return
    return () => focused.focus({ preventScroll: true })
  }, [isLoading])
  return (
    <div className={styles.frame} aria-busy={isLoading}>
      <div ref={page} className={styles.page} inert={isLoading}>
        {children}
      </div>
      <div className={isLoading ? styles.shownVeil : styles.veil}>
        {isLoading && <HXLoadingIndicator color="#fff" />}
      </div>
    </div>
  )
}

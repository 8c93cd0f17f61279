import type { CSSProperties, ReactNode } from 'react'
import styles from './Page.module.css'

interface PageProps {
  /** A grey ground, for content that lies on cards. */
  isGrey?: boolean
  /** How wide bar and content get, as CSS has it: without it as wide as the window. */
  width?: string
  children: ReactNode
}

/** The frame of a page: what stands on top, and below it what fills the rest, often a `PageBody`. */
export const Page = ({ isGrey, width, children }: PageProps) => (
  <div
    className={isGrey ? styles.greyPage : styles.page}
    style={width === undefined ? undefined : ({ '--page-width': width } as CSSProperties)}
  >
    {children}
  </div>
)

interface PageBodyProps {
  className?: string | undefined
  children: ReactNode
}

/** The main part of a page, which scrolls while the bars stay. */
export const PageBody = ({ className, children }: PageBodyProps) => (
  <main className={styles.body}>
    <div className={className ? `${styles.column} ${className}` : styles.column}>{children}</div>
  </main>
)

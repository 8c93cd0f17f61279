import type { ReactNode } from 'react'
import styles from './Page.module.css'

interface PageProps {
  /** A grey ground, for content that lies on cards. */
  isGrey?: boolean
  children: ReactNode
}

/** The frame of a page: what stands on top, and below it what fills the rest, often a `PageBody`. */
export const Page = ({ isGrey, children }: PageProps) => (
  <div className={isGrey ? styles.greyPage : styles.page}>{children}</div>
)

interface PageBodyProps {
  className?: string | undefined
  children: ReactNode
}

/** The main part of a page, which scrolls while the bars stay. */
export const PageBody = ({ className, children }: PageBodyProps) => (
  <main className={className ? `${styles.body} ${className}` : styles.body}>{children}</main>
)

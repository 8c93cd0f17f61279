import type { ReactNode } from 'react'
import styles from './HXAppBar.module.css'

interface HXAppBarProps {
  title?: ReactNode
  /** What stands before the title: the back button, the menu button. */
  leading?: ReactNode
  /** Buttons at the end. */
  actions?: ReactNode
  centered?: boolean
  /** A second row, such as tabs. */
  bottom?: ReactNode
  /** For the name of the page's section: `aria-labelledby` points at it. */
  titleId?: string
}

/** The white bar on top of a page. */
export function HXAppBar({ title, leading, actions, centered, bottom, titleId }: HXAppBarProps) {
  return (
    <header className={styles.bar}>
      <div className={centered ? styles.centered : styles.row}>
        {leading && <div className={styles.leading}>{leading}</div>}
        <h1 id={titleId} className={styles.title}>
          {title}
        </h1>
        {actions && <div className={styles.actions}>{actions}</div>}
      </div>
      {bottom}
    </header>
  )
}

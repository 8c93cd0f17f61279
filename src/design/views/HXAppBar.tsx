import type { ReactNode } from 'react'
import { IconButton } from '../buttons/IconButton'
import { BackIcon } from '../icons'
import styles from './HXAppBar.module.css'

interface HXAppBarProps {
  title?: ReactNode
  /** What the back button does; without it there is none. */
  onBack?: (() => void) | undefined
  /** Buttons at the end. */
  actions?: ReactNode
  centered?: boolean
  /** A second row, such as tabs. */
  bottom?: ReactNode
  /** For the name of the page's section: `aria-labelledby` points at it. */
  titleId?: string
}

/** The white bar on top of a page. */
export function HXAppBar({ title, onBack, actions, centered, bottom, titleId }: HXAppBarProps) {
  return (
    <header className={styles.bar}>
      <div className={centered ? styles.centered : styles.row}>
        {onBack && (
          <div className={styles.leading}>
            <IconButton aria-label="Back" onClick={() => onBack()}>
              <BackIcon />
            </IconButton>
          </div>
        )}
        {title && (
          <h1 id={titleId} className={styles.title}>
            {title}
          </h1>
        )}
        {actions && <div className={styles.actions}>{actions}</div>}
      </div>
      {bottom}
    </header>
  )
}

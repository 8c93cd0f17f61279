import { type ReactNode, useId } from 'react'
import { IconButton } from '../buttons/IconButton'
import { CloseIcon } from '../icons'
import { useWindowSize, WindowSize } from '../windowSize'
import { HXAppBar } from './HXAppBar'
import { HXDivider } from './HXDivider'
import styles from './HXPage.module.css'

interface HXPageProps {
  title?: string
  /** Its name for screen readers, where the content brings a title of its own. */
  label?: string
  /** The fields, which stand below each other. */
  children: ReactNode
  /** What the close button does; without it there is none. */
  onClose?: () => void
  /** The bar at the bottom, typically the button that submits. */
  footer: ReactNode
  /** On wider windows the panel stands at the right edge in place of the middle. */
  alignEnd?: boolean
  /** The content scrolls by itself, like a long list does. */
  bodyScrolls?: boolean
}

/** A page with a form: it fills a phone and is a panel on wider windows. */
export function HXPage({ title, label, children, onClose, footer, alignEnd, bodyScrolls }: HXPageProps) {
  const compact = useWindowSize() === WindowSize.compact
  const titleId = useId()
  const close = (
    <IconButton onClick={onClose} aria-label="Close">
      <CloseIcon />
    </IconButton>
  )
  return (
    <div className={alignEnd ? styles.areaEnd : styles.area}>
      {/* Sheets that edit a field of the form come up at its width. */}
      <section data-panel="" className={styles.page} aria-label={label} aria-labelledby={title && titleId}>
        <HXAppBar
          title={title}
          titleId={titleId}
          centered
          onBack={compact ? onClose : undefined}
          actions={onClose && !compact && close}
        />
        {bodyScrolls ? (
          <div className={styles.filledBody}>{children}</div>
        ) : (
          <div className={styles.body}>
            <div className={styles.content}>{children}</div>
          </div>
        )}
        <footer className={styles.footer}>
          <HXDivider />
          {footer}
        </footer>
      </section>
    </div>
  )
}

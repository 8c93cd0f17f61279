import { type ReactNode, useId } from 'react'
import { IconButton } from '../buttons/IconButton'
import { CloseIcon } from '../icons'
import { HXAppBar } from '../views/HXAppBar'
import { useWindowSize } from '../windowSize'
import styles from './AdaptivePageDialog.module.css'

interface AdaptivePageDialogProps {
  title: string
  /** Leaves the page. */
  onClose: () => void
  /** The bar of the full page, where it isn't title and back button. */
  appBar?: ReactNode
  children: ReactNode
}

/** A page that is a card in the middle of wide windows. */
export function AdaptivePageDialog({ title, onClose, appBar, children }: AdaptivePageDialogProps) {
  const wide = useWindowSize().isBiggerThanMedium
  const titleId = useId()
  if (!wide) {
    return (
      <section className={styles.page} aria-label={title}>
        {appBar ?? <HXAppBar title={<span className={styles.pageTitle}>{title}</span>} onBack={onClose} />}
        <div className={styles.pageBody}>{children}</div>
      </section>
    )
  }
  return (
    <div className={styles.area}>
      <section className={styles.card} aria-labelledby={titleId}>
        <header className={styles.header}>
          <h1 id={titleId}>{title}</h1>
          <IconButton size="small" className={styles.close} onClick={onClose} aria-label="Close">
            <CloseIcon />
          </IconButton>
        </header>
        <div className={styles.body}>{children}</div>
      </section>
    </div>
  )
}

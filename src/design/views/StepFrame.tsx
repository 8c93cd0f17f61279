import Button from '@mui/material/Button'
import type { ReactNode } from 'react'
import { usePageTitle } from '../../navigation'
import { IconButton } from '../buttons/IconButton'
import { BackIcon, CloseIcon } from '../icons'
import { Markdown } from '../text/Markdown'
import { HXDivider } from './HXDivider'
import styles from './StepFrame.module.css'

export interface StepFrameProps {
  title?: string
  /** May be marked up: it is one of the app's own texts. */
  subtitle?: string
  children: ReactNode
  onBack?: (() => void) | undefined
  /** Ends the way altogether, where there is nothing to go back to. */
  onClose?: (() => void) | undefined
  onSkip?: (() => void) | undefined
  /** Stays at the bottom while the rest scrolls: the button that goes on. */
  bottom?: ReactNode
}

/** One step of a way, such as that into the app. It fills a phone, and is a card on wider windows. */
export function StepFrame({ title, subtitle, children, onBack, onClose, onSkip, bottom }: StepFrameProps) {
  usePageTitle(title ?? 'Halvex')
  return (
    <div className={styles.area}>
      <main className={styles.page}>
        {(onBack || onClose || onSkip) && (
          <header className={styles.bar}>
            {onBack && (
              <IconButton onClick={onBack} aria-label="Back">
                <BackIcon />
              </IconButton>
            )}
            {onClose && (
              <IconButton onClick={onClose} aria-label="Close">
                <CloseIcon />
              </IconButton>
            )}
            {onSkip && (
              <Button className={styles.skip} onClick={onSkip}>
                Skip
              </Button>
            )}
          </header>
        )}
        <div className={styles.body}>
          {title && <h1 className={onClose ? styles.smallTitle : styles.title}>{title}</h1>}
          {subtitle && (
            <div className={styles.subtitle}>
              <Markdown text={subtitle} />
            </div>
          )}
          <div className={styles.content}>{children}</div>
        </div>
        {bottom && (
          <footer className={styles.bottom}>
            <HXDivider indent={16} endIndent={16} />
            <div className={styles.bottomContent}>{bottom}</div>
          </footer>
        )}
      </main>
    </div>
  )
}

/*
 * Draws a titled header, the content and an optional row of actions inside a DialogFrame. The
 * remaining props, `open`, `onClose`, `onGone` and `isForm`, go on to the frame. The cross calls
 * `onClose` directly, so it also closes a form, which ignores presses beside it.
 */
import { type ReactNode, useId } from 'react'
import { IconButton } from '../buttons/IconButton'
import { CloseIcon } from '../icons'
import styles from './DesktopDialog.module.css'
import { DialogFrame } from './DialogFrame'

interface DesktopDialogProps {
  open: boolean
  onClose: () => void
  onGone?: () => void
  title: string
  isForm?: boolean
  children: ReactNode
  actions?: ReactNode
}

/** A titled dialog for larger content on wide windows. */
export function DesktopDialog({ title, children, actions, ...frame }: DesktopDialogProps) {
  const titleId = useId()
  return (
    <DialogFrame {...frame} labelledBy={titleId} className={styles.box}>
      <header className={styles.header}>
        <h2 id={titleId}>{title}</h2>
        <IconButton size="small" onClick={frame.onClose} aria-label="Close">
          <CloseIcon />
        </IconButton>
      </header>
      <div className={styles.content}>{children}</div>
      {actions && <div className={styles.actions}>{actions}</div>}
    </DialogFrame>
  )
}

import Dialog from '@mui/material/Dialog'
import type { ReactNode } from 'react'
import { useLayer, usePageContainer } from '../../navigation'
import styles from './DialogFrame.module.css'

interface DialogFrameProps {
  open: boolean
  /** A press beside the dialog, Escape, or "back". */
  onClose: () => void
  onGone?: () => void
  /** The id of its title. */
  labelledBy: string
  role?: 'dialog' | 'alertdialog'
  className?: string
  /** Holds something half written, which a press beside the dialog must not throw away. */
  isForm?: boolean
  children: ReactNode
}

/** A white box in the middle of the screen: every dialog of the app stands in one. */
export function DialogFrame({
  open,
  onClose,
  onGone,
  labelledBy,
  role,
  className,
  isForm,
  children,
}: DialogFrameProps) {
  useLayer(open, onClose)
  return (
    <Dialog
      container={usePageContainer()}
      open={open}
      onClose={(_, reason) => (isForm && reason === 'backdropClick' ? undefined : onClose())}
      role={role}
      aria-labelledby={labelledBy}
      slotProps={{ paper: { className: className ?? styles.box }, transition: { onExited: onGone } }}
    >
      {children}
    </Dialog>
  )
}

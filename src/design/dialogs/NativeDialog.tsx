import Button from '@mui/material/Button'
import { useId } from 'react'
import { type Presented, present } from '../present'
import { DialogFrame } from './DialogFrame'
import styles from './HXDialog.module.css'

interface DialogAction<T> {
  readonly label: string
  readonly type?: 'primary' | 'tertiary' | 'destructive'
  /** The dialog's result when this is chosen. */
  readonly value: T
}

interface Alert<T> {
  readonly title: string
  readonly message: string
  /** In the order shown; a single "OK" where there are none. */
  readonly actions?: readonly DialogAction<T>[]
}

function NativeDialog<T>({ open, onClose, onGone, title, message, actions }: Alert<T> & Presented<T>) {
  const titleId = useId()
  return (
    <DialogFrame
      open={open}
      onClose={() => onClose()}
      onGone={onGone}
      labelledBy={titleId}
      role="alertdialog"
    >
      <h2 id={titleId} className={styles.title}>
        {title}
      </h2>
      <p className={styles.message}>{message}</p>
      <div className={styles.actions}>
        {actions ? (
          actions.map(({ label, type, value }) => (
            <Button
              key={label}
              color={type === 'destructive' ? 'error' : 'primary'}
              onClick={() => onClose(value)}
            >
              {label}
            </Button>
          ))
        ) : (
          <Button onClick={() => onClose()}>OK</Button>
        )}
      </div>
    </DialogFrame>
  )
}

/** An alert that says something or lets choose between named actions. Returns null when it was dismissed. */
export const showNativeDialog = <T,>(alert: Alert<T>): Promise<T | null> =>
  present<T>((view) => <NativeDialog {...alert} {...view} />)

interface Loss {
  readonly title: string
  readonly message: string
  /** What is done: "Delete", "Leave". */
  readonly label: string
}

/** Asks before something is done that can't be undone. */
export async function showDestructiveDialog({ title, message, label }: Loss): Promise<boolean> {
  const isSure = await showNativeDialog({
    title,
    message,
    actions: [
      { label: 'Cancel', type: 'tertiary', value: false },
      { label, type: 'destructive', value: true },
    ],
  })
  return isSure ?? false
}

/** Asks before unsaved edits are lost. */
export const showDiscardChangesDialog = (): Promise<boolean> =>
  showDestructiveDialog({
    title: 'Discard Changes?',
    message: 'You have unsaved changes. Are you sure you want to go back without saving?',
    label: 'Discard',
  })

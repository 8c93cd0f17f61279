/*
 * Shows a dialog by a function call and hands its outcome back as a promise. `showHXDialog` gives
 * `present` a function that draws the dialog with the view props it receives, and each button
 * reports its value through `onClose`. A call of `onClose` without a value is a dismissal, which
 * comes out as null.
 */
import Button from '@mui/material/Button'
import { useId, useState } from 'react'
import { type Presented, present } from '../present'
import { DialogFrame } from './DialogFrame'
import styles from './HXDialog.module.css'
import { type HXDialogOption, RadioList } from './RadioList'

interface DialogTexts {
  readonly title: string
  readonly subtitle?: string
  readonly bodyText?: string
  readonly acceptText?: string
  readonly denyText?: string
  /** For what can't be undone. */
  readonly acceptTextRed?: boolean
}

interface HXDialogProps<T> extends DialogTexts, Presented<T | boolean> {
  options?: readonly HXDialogOption<T>[]
}

function HXDialog<T>({ open, onClose, onGone, options = [], ...texts }: HXDialogProps<T>) {
  const { title, subtitle, bodyText, acceptText, denyText, acceptTextRed } = texts
  // The first option is chosen from the start, so accepting at once gives its value. Read on the
  // first render only: options that change later don't move the choice.
  const [selected, setSelected] = useState(options[0]?.value)
  const titleId = useId()
  // Decides what the buttons mean. With options, accept gives the chosen value and deny gives
  // null; without them, or with an empty list, they give true and false.
  const hasOptions = options.length > 0
  return (
    <DialogFrame open={open} onClose={() => onClose()} onGone={onGone} labelledBy={titleId}>
      <h2 id={titleId} className={styles.title}>
        {title}
      </h2>
      {(subtitle || hasOptions || bodyText) && (
        <div className={styles.content}>
          {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
          {hasOptions && (
            <RadioList options={options} value={selected} onChanged={setSelected} labelledBy={titleId} />
          )}
          {bodyText && <p className={styles.body}>{bodyText}</p>}
        </div>
      )}
      <div className={styles.actions}>
        {denyText && <Button onClick={() => onClose(hasOptions ? null : false)}>{denyText}</Button>}
        {acceptText && (
          <Button
            color={acceptTextRed ? 'error' : 'primary'}
            onClick={() => onClose(hasOptions ? selected : true)}
          >
            {acceptText}
          </Button>
        )}
        {!denyText && !acceptText && <Button onClick={() => onClose()}>Ok</Button>}
      </div>
    </DialogFrame>
  )
}

/**
 * The app's dialog: a message, a question, or a choice of a few. Its result is true or false, the chosen value where
 * there are options, and null when it was dismissed.
 */
export function showHXDialog(texts: DialogTexts): Promise<boolean | null>
export function showHXDialog<T>(
  texts: DialogTexts & { options: readonly HXDialogOption<T>[] },
): Promise<T | null>
/**
 * Callers see only the two signatures above; this one has to cover both, hence the union.
 */
export function showHXDialog<T>(
  texts: Omit<HXDialogProps<T>, keyof Presented<T>>,
): Promise<T | boolean | null> {
  // `view` comes last, so its props win over any of the same name in `texts`.
  return present<T | boolean>((view) => <HXDialog {...texts} {...view} />)
}

/*
 * Asks the user to pick one of several options and resolves with the option object itself, or with
 * null after Cancel or a dismissal. The same rows go into a dialog on wide windows and into a
 * bottom sheet on others. Both get open and onGone from present, which removes the view only after
 * onGone.
 */
import type { SvgIconComponent } from '@mui/icons-material'
import { useId, useState } from 'react'
import { PlainButton } from '../buttons/PlainButton'
import { DialogFrame } from '../dialogs/DialogFrame'
import { type Presented, present } from '../present'
import { useWindowSize } from '../windowSize'
import { HXBottomSheet } from './HXBottomSheet'
import styles from './HXOptionsModal.module.css'

export interface HXOption {
  /**
   * Also the row's key, so titles must differ within one list.
   */
  readonly title: string
  readonly icon: SvgIconComponent
  readonly isDestructive?: boolean
}

interface Options<T extends HXOption> {
  readonly title: string
  readonly options: readonly T[]
}

function OptionsModal<T extends HXOption>({
  title,
  options,
  open,
  onClose,
  onGone,
}: Options<T> & Presented<T>) {
  // Names the dialog through its heading. The sheet gets the title as its label instead, which
  // keeps it from drawing a second heading.
  const titleId = useId()
  // Decided when it opens: it doesn't turn from a sheet into a dialog under somebody's finger.
  const [wide] = useState(useWindowSize().isBiggerThanMedium)
  const rows = (
    <>
      <h2 id={titleId} className={styles.title}>
        {title}
      </h2>
      {options.map((option) => (
        <PlainButton
          key={option.title}
          className={option.isDestructive ? styles.destructive : styles.row}
          onClick={() => onClose(option)}
        >
          <option.icon />
          {option.title}
        </PlainButton>
      ))}
      <PlainButton className={styles.row} onClick={() => onClose()}>
        Cancel
      </PlainButton>
    </>
  )
  // Passes no argument on, so that a dismissal gives null and never an event as the result.
  const close = () => onClose()
  return wide ? (
    <DialogFrame open={open} onClose={close} onGone={onGone} labelledBy={titleId} className={styles.dialog}>
      {rows}
    </DialogFrame>
  ) : (
    <HXBottomSheet open={open} onClose={close} onGone={onGone} label={title} dragHandle={false}>
      <div className={styles.sheet}>{rows}</div>
    </HXBottomSheet>
  )
}

/** A titled list of things that can be done. Returns the chosen one, or null. */
export const HXOptionsModal = {
  // Options come back as the caller's own type T, so extra fields on them survive the choice.
  show: <T extends HXOption>(title: string, options: readonly T[]): Promise<T | null> =>
    present<T>((view) => <OptionsModal title={title} options={options} {...view} />),
}

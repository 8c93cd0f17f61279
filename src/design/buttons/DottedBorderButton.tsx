import { AddIcon } from '../icons'
import { DashedBorder } from './DashedBorder'
import styles from './DottedBorderButton.module.css'
import { PlainButton } from './PlainButton'

/** A call to fill a place that is still empty. */
export function DottedBorderButton({ label, onTap }: { label: string; onTap: () => void }) {
  return (
    <PlainButton className={styles.button} onClick={onTap}>
      <DashedBorder dash={4} />
      <AddIcon />
      {label}
    </PlainButton>
  )
}

import ButtonBase from '@mui/material/ButtonBase'
import { AddIcon } from '../icons'
import { DashedBorder } from './DashedBorder'
import styles from './DottedBorderButton.module.css'

/** A call to fill a place that is still empty. */
export function DottedBorderButton({ label, onTap }: { label: string; onTap: () => void }) {
  return (
    <ButtonBase className={styles.button} onClick={onTap}>
      <DashedBorder dash={4} />
      <AddIcon />
      {label}
    </ButtonBase>
  )
}

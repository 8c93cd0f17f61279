import ButtonBase from '@mui/material/ButtonBase'
import { BackIcon } from '../icons'
import styles from './HXBackButton.module.css'

/** The "Back" link on top of detail pages on wide windows. */
export function HXBackButton({ onPressed }: { onPressed: () => void }) {
  return (
    <ButtonBase className={styles.back} onClick={onPressed}>
      <BackIcon />
      Back
    </ButtonBase>
  )
}

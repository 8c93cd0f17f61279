import { BackIcon } from '../icons'
import styles from './HXBackButton.module.css'
import { PlainButton } from './PlainButton'

/** The "Back" link on top of detail pages on wide windows. */
export function HXBackButton({ onPressed }: { onPressed: () => void }) {
  return (
    <PlainButton className={styles.back} onClick={onPressed}>
      <BackIcon />
      Back
    </PlainButton>
  )
}

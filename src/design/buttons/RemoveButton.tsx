import { CloseIcon } from '../icons'
import styles from './RemoveButton.module.css'

/** The small red cross on a thumbnail. `label` says what it removes. */
export function RemoveButton({ onPressed, label = 'Remove' }: { onPressed: () => void; label?: string }) {
  return (
    <button type="button" className={styles.remove} onClick={onPressed} aria-label={label}>
      <CloseIcon />
    </button>
  )
}

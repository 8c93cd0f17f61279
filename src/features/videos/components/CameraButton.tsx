import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import styles from './CameraButton.module.css'

/** The round close button on a picture. */
export const CameraButton = ({ onPressed }: { onPressed: () => void }) => (
  <IconButton className={styles.button} aria-label="Close" onClick={onPressed}>
    <CloseIcon className={styles.icon} />
  </IconButton>
)

import { PhotoIcon } from '../../../design/icons'
import styles from './UnreadablePhoto.module.css'

/** Fills the place of a photo that can't be read. */
export const UnreadablePhoto = () => (
  <span className={styles.photo}>
    <PhotoIcon />
    Can’t be shown
  </span>
)

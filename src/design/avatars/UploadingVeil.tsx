import { HXLoadingIndicator } from '../views/HXLoadingIndicator'
import styles from './UploadingVeil.module.css'

/** Lies over a round picture of this radius while another one is on its way. */
export const UploadingVeil = ({ radius }: { radius: number }) => (
  <span className={styles.veil}>
    <HXLoadingIndicator size={2 * radius} label="Uploading the picture" />
  </span>
)

import { HXFailedState } from '../../../design/views/HXFailedState'
import styles from './BrokenTab.module.css'

/** Stands in for a tab that couldn't be loaded or drawn. */
export const BrokenTab = ({ onRetry }: { onRetry: () => void }) => (
  <div className={styles.middle}>
    <HXFailedState message="Something went wrong" onRetry={onRetry} />
  </div>
)

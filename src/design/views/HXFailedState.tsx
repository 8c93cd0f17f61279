/*
 * Pairs a message with a button that calls `onRetry`; it holds no state, so the caller has to
 * replace it once loading starts again.
 */
import { HXButton } from '../buttons/HXButton'
import { HXEmptyState } from './HXEmptyState'
import styles from './HXFailedState.module.css'

interface HXFailedStateProps {
  message: string
  onRetry: () => void
}

/** Stands in for what couldn't be loaded. */
export const HXFailedState = ({ message, onRetry }: HXFailedStateProps) => (
  <div className={styles.box}>
    <HXEmptyState message={message} />
    <HXButton type="secondary" label="Try Again" expand={false} onPressed={onRetry} />
  </div>
)

import styles from './HXEmptyState.module.css'

/** Says that there is nothing here yet. */
export function HXEmptyState({ message }: { message: string }) {
  return <p className={styles.box}>{message}</p>
}

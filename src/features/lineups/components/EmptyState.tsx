import styles from './EmptyState.module.css'

/** Stands in for a list of athletes that has none. */
export const EmptyState = ({ query }: { query: string }) => (
  <p className={styles.text}>
    {query ? `No athletes match "${query.toLowerCase()}"` : 'Drag and drop athletes here'}
  </p>
)

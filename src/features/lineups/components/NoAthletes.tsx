import styles from './NoAthletes.module.css'

/** Stands in for a list of athletes that has none. */
export const NoAthletes = ({ query }: { query: string }) => (
  <p className={styles.text}>
    {query ? `No athletes match "${query.toLowerCase()}"` : 'Drag and drop athletes here'}
  </p>
)

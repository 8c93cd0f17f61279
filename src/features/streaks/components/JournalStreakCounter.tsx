import fire from '../../../design/pictures/fire.svg'
import styles from './JournalStreakCounter.module.css'

/** The days of a streak, in large. A whole week is on fire. */
export const JournalStreakCounter = ({ count }: { count: number }) => (
  <h1 className={styles.counter}>
    {count === 7 && <img className={styles.fire} src={fire} alt="" />}
    <span className={styles.count}>{count}</span> day streak!
  </h1>
)

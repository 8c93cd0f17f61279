import { formatDate } from '../../../lib/dateTexts'
import styles from './DateDivider.module.css'

/** The day on which messages were written. */
export const DateDivider = ({ time }: { time: number }) => (
  <div className={styles.row}>
    <span className={styles.day}>{formatDate(time)}</span>
  </div>
)

import { formatDate } from '../../../lib/dateTexts'
import { useNow } from '../../../lib/useNow'
import styles from './DateDivider.module.css'

/** The day on which messages were written. */
export const DateDivider = ({ time }: { time: number }) => (
  <div className={styles.row}>
    <span className={styles.day}>{useNow((now) => formatDate(time, now))}</span>
  </div>
)

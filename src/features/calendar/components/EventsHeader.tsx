import { useNow } from '../../../lib/useNow'
import { weekTitle } from '../weekTitle'
import styles from './EventsHeader.module.css'

/** Names a week of the calendar; it stays on top while the week is in sight. */
export const EventsHeader = ({ monday }: { monday: number }) => (
  <div className={styles.header}>
    <h2 className={styles.title}>{useNow((now) => weekTitle(monday, now))}</h2>
  </div>
)

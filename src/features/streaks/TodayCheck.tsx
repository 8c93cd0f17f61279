import { CheckIcon } from '../../design/icons'
import styles from './TodayCheck.module.css'

/** A large check mark for what was done today. It flies to today's marker when the week is shown next. */
export const TodayCheck = ({ size = 150 }: { size?: number }) => (
  <span className={styles.check} data-flight="today" style={{ width: size, height: size }}>
    <CheckIcon className={styles.icon} />
  </span>
)

import type { StreakDay } from '../streak'
import styles from './DailyStreakList.module.css'
import { DailyStreakStatus } from './DailyStreakStatus'

/** A week in one row. */
export const DailyStreakList = ({
  days,
  isPerfectWeek,
}: {
  days: readonly StreakDay[]
  isPerfectWeek: boolean
}) => (
  <ol className={styles.days}>
    {days.map((day) => (
      <li key={day.date} className={styles.day}>
        <DailyStreakStatus day={day} isPerfectWeek={isPerfectWeek} compact />
      </li>
    ))}
  </ol>
)

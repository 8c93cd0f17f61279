import { CheckIcon } from '../../../design/icons'
import text from '../../../design/theme/text.module.css'
import { fromCalendarDate, isToday } from '../../../lib/dates'
import { dayText } from '../../../lib/dateTexts'
import { useNow } from '../../../lib/useNow'
import type { StreakDay, StreakDayStatus } from '../streak'
import styles from './DailyStreakStatus.module.css'

const spoken: Readonly<Record<StreakDayStatus, string>> = {
  completed: 'done',
  none: 'open',
  nonCompleted: 'missed',
}

interface DailyStreakStatusProps {
  day: StreakDay
  isPerfectWeek: boolean
  /** With softer rings, for a strip among other things. */
  compact?: boolean
  marker?: React.Ref<HTMLSpanElement>
}

/** One day of a week: its initial over a circle that is filled when the day counts. */
export function DailyStreakStatus({ day, isPerfectWeek, compact, marker }: DailyStreakStatusProps) {
  const date = fromCalendarDate(day.date)
  const name = dayText(date)
  const isNow = useNow((now) => isToday(date, now))
  return (
    <>
      <span className={isNow ? styles.today : styles.date} aria-hidden="true">
        {name.charAt(0)}
      </span>
      <span className={text.spokenOnly}>
        {name}: {spoken[day.status]}
      </span>
      <span
        ref={marker}
        className={styles.circle}
        data-status={day.status}
        data-perfect={isPerfectWeek || undefined}
        data-compact={compact || undefined}
        data-flight={marker && 'today'}
      >
        {day.status === 'completed' && <CheckIcon className={styles.check} />}
      </span>
    </>
  )
}

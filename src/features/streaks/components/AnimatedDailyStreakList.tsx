import { type CSSProperties, useState } from 'react'
import { fromCalendarDate, isToday } from '../../../lib/dates'
import { now } from '../../../lib/now'
import { useFlight } from '../flight'
import type { StreaksViewModel } from '../streak'
import styles from './AnimatedDailyStreakList.module.css'
import { DailyStreakStatus } from './DailyStreakStatus'

/** The days around today, which come in one after another. What was done today lands on today's place. */
export function AnimatedDailyStreakList({ currentCount, streaksToDisplay }: StreaksViewModel) {
  const today = useFlight<HTMLSpanElement>()
  // A day that ends meanwhile stays the one that is celebrated.
  const [todayIndex] = useState(() =>
    streaksToDisplay.findIndex(({ date }) => isToday(fromCalendarDate(date), now())),
  )
  const isPerfectWeek = currentCount === 7
  const isLong = currentCount > 7
  const strip = (
    <ol className={isLong ? styles.longStrip : styles.strip}>
      {streaksToDisplay.map((day, index) => {
        const isCelebrated = index === todayIndex
        return (
          <li
            key={day.date}
            className={isCelebrated ? styles.today : styles.day}
            style={{ '--index': index } as CSSProperties}
          >
            <DailyStreakStatus
              day={day}
              isPerfectWeek={isPerfectWeek}
              marker={isCelebrated && day.status === 'completed' ? today : undefined}
            />
          </li>
        )
      })}
    </ol>
  )
  if (!isPerfectWeek) return <div className={isLong ? styles.longBox : styles.box}>{strip}</div>
  return (
    <div className={styles.perfectWeek}>
      <h2 className={styles.title}>That's a perfect week!</h2>
      {strip}
    </div>
  )
}

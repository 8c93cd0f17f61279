/*
 * Draws the points of each week as bars against a scale of round numbers. The largest value sets
 * the step between the lines, the step sets the top, and lines and bars alike are placed as a
 * percentage of that top.
 */
import type { CSSProperties } from 'react'
import { formatThousandMillion } from '../../../lib/numbers'
import { counted } from '../../../lib/texts'
import styles from './WeeklyPointsChart.module.css'

/** A bar for the points of each week; the best one stands out. */
export function WeeklyPointsChart({ points }: { points: readonly number[] }) {
  const most = Math.max(...points)
  // Also taken for an empty list, where `Math.max()` gives -Infinity.
  if (most <= 0) return <p className={styles.empty}>No training in this challenge</p>
  const step = roundUp(most / 4)
  // At least a tenth stays free above the best bar: 120 points give a step of 50, and 132 / 50
  // rounds up to 3 steps, so the top is 150.
  const top = step * Math.ceil((1.1 * most) / step)
  return (
    <figure className={styles.chart} aria-label="Points by week">
      {Array.from({ length: top / step + 1 }, (_, index) => index * step).map((value) => (
        <div key={value} className={styles.step} style={{ bottom: `${(100 * value) / top}%` }}>
          <span aria-hidden="true">{formatThousandMillion(value)}</span>
        </div>
      ))}
      <ol className={styles.bars}>
        {points.map((value, week) => (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: a week has no other name
            key={week}
            className={week === points.indexOf(most) ? styles.biggest : styles.bar}
            style={{ '--height': `${(100 * value) / top}%`, '--week': week } as CSSProperties}
          >
            <span className={styles.value}>
              Week {week + 1}: {counted(value, 'point', 'points')}
            </span>
          </li>
        ))}
      </ol>
    </figure>
  )
}

/** To 1, 2, 5, 10, 20, 50 … */
function roundUp(value: number): number {
  // Never below 1, so the step stays a whole number: a best week of 2 asks for 0.5 and gets 1.
  const power = 10 ** Math.floor(Math.log10(Math.max(1, value)))
  // 30 becomes 50; 60 is above 10, 20 and 50, so it falls through to 100.
  return [1, 2, 5].map((factor) => factor * power).find((round) => round >= value) ?? 10 * power
}

import { recapSectionColors } from '../../../design/theme/tokens'
import type { WorkoutActivityCount } from '../../workouts/workoutSummary'
import styles from './FavoriteWorkoutsChart.module.css'
import { activityShares } from './recap'

/** Of the whole ring. */
const gap = 1.2

/** What the team trained most, as a ring. */
export function FavoriteWorkoutsChart({ workoutStats }: { workoutStats: readonly WorkoutActivityCount[] }) {
  const shares = activityShares(workoutStats).map((share, index, all) => ({
    ...share,
    color: recapSectionColors[index],
    start: all.slice(0, index).reduce((total, { percent }) => total + percent, 0),
  }))
  return (
    <section>
      <h2 className={styles.title}>Your team's favorite workouts</h2>
      {shares.length === 0 ? (
        <p className={styles.empty}>No workouts yet</p>
      ) : (
        <div className={styles.chart}>
          <svg className={styles.ring} viewBox="0 0 128 128" aria-hidden="true">
            {shares.map(({ label, percent, color, start }) => (
              <circle
                key={label}
                cx="64"
                cy="64"
                r="52"
                pathLength="100"
                stroke={color}
                strokeDasharray={`${Math.max(0, shares.length > 1 ? percent - gap : percent)} 100`}
                strokeDashoffset={-start}
              />
            ))}
          </svg>
          <ul className={styles.legend}>
            {shares.map(({ label, percent, color }) => (
              <li key={label}>
                <span className={styles.dot} style={{ background: color }} />
                {label} - {Math.round(percent)}%
              </li>
            ))}
          </ul>
        </div>
      )}
    </section>
  )
}

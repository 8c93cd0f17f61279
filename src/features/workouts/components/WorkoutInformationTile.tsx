import { type CoreWorkout, displayIntervals, generateNameWithoutNumIntervals } from '../workout'
import { isInterval } from '../workoutTypes'
import styles from './WorkoutInformationTile.module.css'

/** A workout in a line, its intervals first: 4x | 500 m / 1:00r */
export const WorkoutInformationTile = ({ workout }: { workout: CoreWorkout }) => (
  <p className={styles.tile}>
    {isInterval(workout.workoutType) && <span className={styles.badge}>{displayIntervals(workout)}</span>}
    {generateNameWithoutNumIntervals(workout)}
  </p>
)

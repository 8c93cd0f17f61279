import { type CoreWorkout, displayIntervals, generateNameWithoutNumIntervals } from '../../workouts/workout'
import { isInterval } from '../../workouts/workoutTypes'
import styles from './WorkoutInformationTile.module.css'

interface WorkoutInformationTileProps {
  workout: CoreWorkout
  /** A colour of the theme. */
  backgroundColor: string
}

/** A workout in a line, its intervals first: 4x | 500 m / 1:00r */
export const WorkoutInformationTile = ({ workout, backgroundColor }: WorkoutInformationTileProps) => (
  <p className={styles.tile} style={{ backgroundColor }}>
    {isInterval(workout.workoutType) && <span className={styles.badge}>{displayIntervals(workout)}</span>}
    {generateNameWithoutNumIntervals(workout)}
  </p>
)

/*
 * Takes the time, distance and pace of a workout, drops those that are 0, and lays out the rest as
 * labelled figures.
 */
import {
  displayPaceWithUnit,
  displayTotalDistance,
  displayTotalTime,
  paceValue,
  type Workout,
} from '../workout'
import styles from './FeedWorkoutStats.module.css'

interface FeedWorkoutStatsProps {
  workout: Workout
}

/** The three figures that a card shows of a workout, as far as it has them. */
export function FeedWorkoutStats({ workout }: FeedWorkoutStatsProps) {
  // An entry is either false or a label with its text. The rendering below passes over false, so
  // 900 working seconds with 0 meters give a Time but no Distance.
  const figures = [
    workout.workingSeconds !== 0 && ['Time', displayTotalTime(workout)],
    workout.meters !== 0 && ['Distance', displayTotalDistance(workout)],
    paceValue(workout) !== 0 && ['Pace', displayPaceWithUnit(workout)],
  ]
  return (
    <dl className={styles.figures}>
      {figures.map(
        (figure) =>
          figure && (
            <div key={figure[0]}>
              <dt className={styles.label}>{figure[0]}</dt>
              <dd className={styles.value}>{figure[1]}</dd>
            </div>
          ),
      )}
    </dl>
  )
}

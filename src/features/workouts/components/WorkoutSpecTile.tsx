import { EffortIcon } from '../../../design/icons'
import { activities } from '../activity'
import { type CoreWorkout, generateName, type WorkoutSpec } from '../workout'
import { WorkoutActivityIcon } from './WorkoutActivityIcon'
import styles from './WorkoutSpecTile.module.css'

interface WorkoutSpecTileProps {
  /** The logged workout; without it the plan is shown. */
  workout?: CoreWorkout | undefined
  workoutSpec?: WorkoutSpec | undefined
  /** Makes its title a button. */
  onTap?: (() => void) | undefined
}

/** A workout in a line, with the effort that its plan asks for. */
export function WorkoutSpecTile({ workout, workoutSpec, onTap }: WorkoutSpecTileProps) {
  const shown = workout ?? workoutSpec
  if (!shown) return null
  const title = `${activities[shown.activity].title} | ${generateName(shown)}`
  return (
    <div className={styles.tile}>
      <div className={styles.row}>
        <WorkoutActivityIcon activity={shown.activity} size={20} />
        {onTap ? (
          <button type="button" className={styles.link} onClick={onTap}>
            {title}
          </button>
        ) : (
          title
        )}
      </div>
      {workoutSpec?.effort !== undefined && (
        <div className={styles.row}>
          <EffortIcon className={styles.icon} />
          Target Effort: {workoutSpec.effort}/10
        </div>
      )}
    </div>
  )
}

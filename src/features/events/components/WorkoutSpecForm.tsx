import Button from '@mui/material/Button'
import { DottedBorderButton } from '../../../design/buttons/DottedBorderButton'
import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import type { WorkoutSpecInfo } from '../../calendar/calendarEntryInfo'
import { activities } from '../../workouts/activity'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import { generateNameWithTarget } from '../../workouts/workout'
import { isComplete } from '../workoutPlan'
import styles from './WorkoutSpecForm.module.css'

interface WorkoutSpecFormProps {
  plan: WorkoutSpecInfo | undefined
  onAssignWorkout: () => void
  onRemove: () => void
}

/** The workout of an event that is being planned, or the way to one. */
export const WorkoutSpecForm = ({ plan, onAssignWorkout, onRemove }: WorkoutSpecFormProps) => (
  <section aria-label="Workout">
    <h2 className={styles.title}>Workout</h2>
    <div className={styles.card}>
      {plan && isComplete(plan) ? (
        <WorkoutAssignmentTile plan={plan} onEdit={onAssignWorkout} onRemove={onRemove} />
      ) : (
        <DottedBorderButton label="Assign Workout" onTap={onAssignWorkout} />
      )}
    </div>
  </section>
)

interface WorkoutAssignmentTileProps {
  plan: WorkoutSpecInfo
  onEdit: () => void
  onRemove: () => void
}

const WorkoutAssignmentTile = ({ plan, onEdit, onRemove }: WorkoutAssignmentTileProps) => (
  <div className={styles.tile}>
    <WorkoutActivityIcon activity={plan.activity} size={32} />
    <p className={styles.texts}>
      <strong>{activities[plan.activity].title}</strong>
      {generateNameWithTarget(plan, 100 * (plan.powerGoal ?? 0))}
    </p>
    <Button onClick={onEdit}>Edit</Button>
    <IconButton aria-label="Remove workout" onClick={onRemove}>
      <CloseIcon />
    </IconButton>
  </div>
)

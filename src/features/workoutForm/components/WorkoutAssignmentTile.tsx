/*
 * Shows a planned or imported workout as a read-only tile with a button to edit it. `textsOf`
 * picks the wording by where the workout came from. Pressing the button asks first, and `onEdit`
 * runs once the answer is yes; the tile itself changes nothing in the form.
 */
import { HXButton } from '../../../design/buttons/HXButton'
import { showNativeDialog } from '../../../design/dialogs/NativeDialog'
import { activityNames } from '../../workouts/activity'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import { WorkoutInformationTile } from '../../workouts/components/WorkoutInformationTile'
import { integrationTypes } from '../../workouts/integrationType'
import type { Workout, WorkoutSpec } from '../../workouts/workout'
import styles from './WorkoutAssignmentTile.module.css'

interface WorkoutAssignmentTileProps {
  workout: WorkoutSpec | Workout
  /** Called once the user has agreed to lose the link. */
  onEdit: () => void
}

/** The texts of each kind, and its question before the fields are opened. */
function textsOf(workout: WorkoutSpec | Workout) {
  // The `in` check lets the type checker read the field, which not both kinds declare. A plan, or
  // a workout without an import, gives undefined and so gets the texts for a scheduled workout.
  const type = 'integrationType' in workout ? workout.integrationType : undefined
  if (!type)
    return {
      title: 'Scheduled Workout',
      subtitle: 'Results are stored and ranked in a data table on your Halvex calendar',
      button: 'Log a different workout',
      question: 'Log a different workout?',
      message:
        'You won’t receive credit for completing the scheduled workout. Are you sure you want to edit?',
    }
  // From here on the workout is an import, and the label of its source goes into the subtitle and
  // the warning.
  const { label } = integrationTypes[type]
  return {
    title: 'Workout Data',
    subtitle: `Imported from ${label}`,
    button: 'Edit Workout Data',
    question: 'Edit Workout Data?',
    message: `${label} will be lost. Do you still want to edit?`,
  }
}

/** Stands in place of the fields that a plan or an import has filled in. */
export function WorkoutAssignmentTile({ workout, onEdit }: WorkoutAssignmentTileProps) {
  const { title, subtitle, button, question, message } = textsOf(workout)
  // The dialog resolves to the `value` of the action that was pressed, so "Cancel" gives false and
  // the link stays.
  async function ask() {
    const isSure = await showNativeDialog({
      title: question,
      message,
      actions: [
        { label: 'Cancel', type: 'tertiary', value: false },
        { label: 'Edit', type: 'primary', value: true },
      ],
    })
    if (isSure) onEdit()
  }
  return (
    <section className={styles.tile}>
      <h2 className={styles.title}>{title}</h2>
      <p className={styles.subtitle}>{subtitle}</p>
      <p className={styles.activity}>
        <WorkoutActivityIcon activity={workout.activity} size={22} />
        {activityNames[workout.activity]}
      </p>
      <WorkoutInformationTile workout={workout} />
      <HXButton type="tertiary" label={button} height={44} expand={false} onPressed={() => void ask()} />
    </section>
  )
}

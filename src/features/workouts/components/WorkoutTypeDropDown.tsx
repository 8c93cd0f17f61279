/*
 * Picks the type of a workout from a fixed list in a choice field. The activity decides whether
 * there is a choice at all: without a distance the field is disabled and shows a single time.
 */
import type { FieldSteps } from '../../../design/fields/fieldSteps'
import { activities, type WorkoutActivity } from '../activity'
import { type WorkoutType, workoutTypes } from '../workoutTypes'
import { ChoiceField } from './ChoiceField'
import { WorkoutTypeIcon } from './WorkoutTypeIcon'

interface WorkoutTypeDropDownProps extends FieldSteps {
  activity: WorkoutActivity
  type: WorkoutType
  onChanged: (type: WorkoutType) => void
}

/**
 * Built once when the module loads, in the order of workoutTypes, and shared by all these fields.
 */
const choices = Object.entries(workoutTypes).map(([value, label]) => {
  const type = value as WorkoutType
  return { value: type, label, icon: <WorkoutTypeIcon type={type} /> }
})

/** Chooses whether a distance or a time is trained, at once or in intervals. Without a distance it is one time. */
export const WorkoutTypeDropDown = ({ activity, type: chosen, ...field }: WorkoutTypeDropDownProps) => {
  const { hasDistance } = activities[activity]
  // Replaces what is shown without calling onChanged. The parent keeps its type, which reappears
  // with an activity that has a distance.
  const type = hasDistance ? chosen : 'singleTime'
  return (
    <ChoiceField
      {...field}
      title="Workout Type"
      label={workoutTypes[type]}
      prefix={<WorkoutTypeIcon type={type} />}
      enabled={hasDistance}
      value={type}
      choices={choices}
    />
  )
}

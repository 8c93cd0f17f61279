/*
 * Lets the user pick a stroke, or none, in a choice field. The strokes are offered for swimming;
 * other activities get the empty choice alone, and for mobility and lifting the field is disabled
 * as well.
 */
import type { FieldSteps } from '../../../design/fields/fieldSteps'
import { HXPalette } from '../../../design/theme/tokens'
import type { WorkoutActivity } from '../activity'
import { type ActivityType, activityTypes } from '../workoutTypes'
import { ChoiceField } from './ChoiceField'
import { WorkoutActivityIcon } from './WorkoutActivityIcon'

interface WorkoutActivityTypeDropDownProps extends FieldSteps {
  activity: WorkoutActivity
  type: ActivityType | undefined
  onChanged: (type: ActivityType | undefined) => void
}

/**
 * Its value is undefined, so picking it takes a stroke back.
 */
const none = { value: undefined, label: 'N/A' }
/**
 * The cast is needed because Object.entries types its keys as plain strings. The list keeps the
 * order of activityTypes.
 */
const strokes = Object.entries(activityTypes).map(([value, label]) => ({
  value: value as ActivityType,
  label,
}))

/** Chooses the stroke that was swum. */
export const WorkoutActivityTypeDropDown = (props: WorkoutActivityTypeDropDownProps) => {
  const { activity, type, ...field } = props
  return (
    <ChoiceField<ActivityType | undefined>
      {...field}
      title="Stroke"
      label={type ? activityTypes[type] : 'Select a Stroke'}
      prefix={<WorkoutActivityIcon activity={activity} color={HXPalette.primary.main} />}
      enabled={activity !== 'mobility' && activity !== 'lifting'}
      value={type}
      choices={activity === 'swimming' ? [none, ...strokes] : [none]}
    />
  )
}

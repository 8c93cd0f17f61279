/*
 * Offers a list of activities in a choice field, with the title and icon of the current one in
 * front. The remaining props, the change handler among them, go to the choice field unchanged.
 */
import type { FieldSteps } from '../../../design/fields/fieldSteps'
import { HXPalette } from '../../../design/theme/tokens'
import { activities, type WorkoutActivity } from '../activity'
import { ChoiceField } from './ChoiceField'
import { WorkoutActivityIcon } from './WorkoutActivityIcon'

interface WorkoutActivityDropdownProps extends FieldSteps {
  /**
   * Needn't be among those offered: its title and icon are looked up separately, so it is still
   * shown.
   */
  activity: WorkoutActivity
  /** In the order in which the team's sport offers them. */
  offered: readonly WorkoutActivity[]
  onChanged: (activity: WorkoutActivity) => void
}

/**
 * Draws the same icon for the field and for its list.
 */
const icon = (activity: WorkoutActivity) => (
  <WorkoutActivityIcon activity={activity} color={HXPalette.primary.main} />
)

/** Chooses the sport or exercise of a workout. */
export const WorkoutActivityDropdown = ({ activity, offered, ...field }: WorkoutActivityDropdownProps) => (
  <ChoiceField
    {...field}
    title="Activity"
    label={activities[activity].title}
    prefix={icon(activity)}
    value={activity}
    choices={offered.map((value) => ({ value, label: activities[value].title, icon: icon(value) }))}
  />
)

import { HXButton } from '../../../design/buttons/HXButton'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { AssistantIcon } from '../../../design/icons'
import styles from './ScheduleBuilder.module.css'

interface ScheduleBuilderProps {
  schedule: string
  onChanged: (schedule: string) => void
}

/** Asks when the team trains, in the coach's own words. */
export const ScheduleBuilder = ({ schedule, onChanged }: ScheduleBuilderProps) => (
  <div>
    <HXTextFieldTitled
      title="Describe your weekly practice schedule"
      titleIcon={AssistantIcon}
      hint="We practice Monday, Tuesday, Wednesday, Friday at 6 AM. Also, Saturdays 8 AM"
      autoCapitalize="sentences"
      minLines={4}
      maxLines={4}
      value={schedule}
      onChanged={onChanged}
    />
    <h2 className={styles.hintsTitle}>You can include:</h2>
    <ul className={styles.hints}>
      <li>different times each day</li>
      <li>multiple practices per day</li>
      <li>duration of practices</li>
      <li>location of practices</li>
    </ul>
  </div>
)

interface ScheduleBarProps {
  schedule: string
  onCreate: () => void
}

/** The button that makes events of the description. */
export const ScheduleBar = ({ schedule, onCreate }: ScheduleBarProps) => (
  <div className={styles.bar}>
    <p className={styles.note}>
      Everything in your schedule can be adjusted later - this is just a starting point
    </p>
    <HXButton
      type="secondary"
      label="Create my schedule"
      icon={AssistantIcon}
      isEnabled={schedule.trim() !== ''}
      onPressed={onCreate}
    />
  </div>
)

import { HXSwitch } from '../../../design/buttons/HXSwitch'
import styles from './CoachOnly.module.css'

interface CoachOnlyNoteSwitchProps {
  value: boolean
  onChanged: (value: boolean) => void
}

/** Asks who may read a note. */
export const CoachOnlyNoteSwitch = (props: CoachOnlyNoteSwitchProps) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: the switch is one
  <label className={styles.bar}>
    Make this note for coaches only?
    <HXSwitch {...props} />
  </label>
)

/** Marks a note that its athlete can't see. */
export const CoachOnlyTag = () => <span className={styles.tag}>Coaches Only</span>

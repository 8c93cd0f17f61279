import { HXButton } from '../../../design/buttons/HXButton'
import { HXPalette } from '../../../design/theme/tokens'
import type { AvailabilityType } from '../availability'
import styles from './RSVPChoices.module.css'

interface RSVPChoicesProps {
  /** The RSVP so far. */
  type: AvailabilityType
  onChosen: (type: AvailabilityType) => void
}

/** Whether somebody comes to an event: yes or no. */
export function RSVPChoices({ type, onChosen }: RSVPChoicesProps) {
  const choice = (label: string, value: AvailabilityType) => (
    <HXButton
      type="tertiary"
      label={label}
      height={40}
      isPressed={type === value}
      backgroundColor={type === value ? HXPalette.primary[100] : undefined}
      onPressed={() => onChosen(value)}
    />
  )
  return (
    <div className={styles.choices}>
      {choice('Yes', 'available')}
      {choice('No', 'unavailable')}
    </div>
  )
}

import { CheckIcon, CloseIcon } from '../../../design/icons'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import type { AvailabilityType } from '../../calendar/availability'
import styles from './AvailabilityCheckBox.module.css'

const states = {
  available: { label: 'Yes', mark: <CheckIcon />, next: 'unavailable' },
  unavailable: { label: 'No', mark: <CloseIcon />, next: 'toBeDetermined' },
  toBeDetermined: { label: 'No answer', mark: null, next: 'available' },
} as const satisfies Record<AvailabilityType, unknown>

interface AvailabilityCheckBoxProps {
  type: AvailabilityType
  /** Whose RSVP it is, where it can be changed. */
  name?: string
  isLoading?: boolean
  /** Called at each press, with what comes next. Without it the RSVP is only shown. */
  onChanged?: ((type: AvailabilityType) => void) | undefined
}

/** Somebody's RSVP to an event, as a mark. */
export function AvailabilityCheckBox({ type, name, isLoading, onChanged }: AvailabilityCheckBoxProps) {
  const { label, mark, next } = states[type]
  if (!onChanged)
    return (
      <span className={`${styles.mark} ${styles[type]}`} role="img" aria-label={label}>
        {mark ?? '-'}
      </span>
    )
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={name ? `${name}: ${label}` : label}
      aria-busy={isLoading}
      onClick={() => onChanged(next)}
    >
      <span className={`${styles.box} ${styles[type]}`}>{mark}</span>
      {isLoading && (
        <span className={styles.progress} aria-hidden="true">
          <HXLoadingIndicator size={32} />
        </span>
      )}
    </button>
  )
}

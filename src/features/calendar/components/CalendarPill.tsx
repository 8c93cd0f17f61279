import { CheckIcon, CloseIcon } from '../../../design/icons'
import type { AvailabilityType } from '../availability'
import styles from './CalendarPill.module.css'

type PillState = 'green' | 'yellow' | 'red'

export const pillStates: Readonly<Record<AvailabilityType, PillState>> = {
  available: 'green',
  unavailable: 'red',
  toBeDetermined: 'yellow',
}

const texts: Readonly<Record<PillState, string>> = {
  green: "RSVP'd Yes",
  yellow: 'Workout Due',
  red: "RSVP'd No",
}
const workoutTexts: Readonly<Partial<Record<PillState, string>>> = {
  green: 'Workout Logged',
  yellow: 'Workout Due',
}

interface CalendarPillProps {
  state: PillState
  /** Whether the pill tells of the workout, and not of the RSVP. */
  isWorkout?: boolean
}

/** Shows at a glance whether somebody comes to an event, or has done its workout. */
export function CalendarPill({ state, isWorkout = false }: CalendarPillProps) {
  const text = (isWorkout ? workoutTexts : texts)[state]
  return (
    <span className={`${styles.pill} ${styles[state]}`}>
      {state === 'green' ? (
        <CheckIcon />
      ) : state === 'red' ? (
        <CloseIcon titleAccess={text ? undefined : 'No workout logged'} />
      ) : (
        <strong aria-hidden="true">!</strong>
      )}
      {text}
    </span>
  )
}

import { CheckIcon, CloseIcon } from '../../../design/icons'
import type { AvailabilityType } from '../availability'
import styles from './CalendarPillContainer.module.css'

export type PillState = 'green' | 'yellow' | 'red'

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

interface CalendarPillContainerProps {
  state: PillState
  /** It tells of the workout, and not of the answer. */
  isWorkout?: boolean
}

/** Shows at a glance what somebody has answered to an event, or whether they have done its workout. */
export function CalendarPillContainer({ state, isWorkout = false }: CalendarPillContainerProps) {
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

import workoutNotSaved from '../../../design/pictures/workoutNotSaved.svg'
import styles from './CalendarEventAccessDenied.module.css'

/** Stands in for an event that is gone, or another team's. */
export const CalendarEventAccessDenied = () => (
  <div className={styles.denied}>
    <img src={workoutNotSaved} alt="" />
    <p>You don't have access to this event.</p>
  </div>
)

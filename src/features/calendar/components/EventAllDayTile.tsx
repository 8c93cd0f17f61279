import { PlainButton } from '../../../design/buttons/PlainButton'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { CalendarEventRoute } from '../../events/eventsRoutes'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import type { CalendarEntry } from '../calendarEntry'
import { selectPlannedWorkout } from '../calendarSelectors'
import styles from './EventAllDayTile.module.css'

/** An event that goes on for days, on each of them. */
export function EventAllDayTile({ entry: { id, title } }: { entry: CalendarEntry }) {
  const navigate = useNavigation()
  const spec = useAppSelector((state) => selectPlannedWorkout(state, id))
  return (
    <PlainButton
      className={styles.tile}
      onClick={() => void navigate.push(CalendarEventRoute, { calendarId: id, showWorkoutsTab: false })}
    >
      {spec && <WorkoutActivityIcon activity={spec.activity} size={16} />}
      <span className={styles.title}>{title}</span>
    </PlainButton>
  )
}

import { counted } from '../../../lib/texts'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { selectUser } from '../../users/usersSelectors'
import { accountabilityOf, measurementsOf } from '../figures'
import styles from './FiguresTiles.module.css'
import { TileItem } from './TileItem'

interface OfUser {
  userId: number
}

/** How reliably somebody came and trained. */
export function AccountabilityTile({ userId }: OfUser) {
  const accountability = useAppSelector((state) => selectUser(state, userId)?.accountability)
  const { attendanceRate, workoutCompletionRate } = accountabilityOf(accountability)
  // A blank keeps the line of figures that are still loading.
  const events = accountability
    ? `(${accountability.eventsAttended}/${counted(accountability.eventsAssigned, 'event', 'events')})`
    : '\u00a0'
  return (
    <dl className={styles.tile}>
      <TileItem label="Attendance" value={attendanceRate} caption={events} />
      <TileItem label="Adherence" value={workoutCompletionRate} />
    </dl>
  )
}

export function MeasurementsTile({ userId }: OfUser) {
  const user = useAppSelector((state) => selectUser(state, userId))
  const { height, weight, age } = measurementsOf(user ?? {}, useToday())
  return (
    <dl className={styles.tile}>
      <TileItem label="Height" value={height} />
      <TileItem label="Weight" value={weight} />
      <TileItem label="Age" value={age} />
    </dl>
  )
}

import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { ListAvailability } from '../../calendar/availabilitiesOperations'
import { selectAttendance, selectAttendanceCounts } from '../attendance'
import styles from './AttendanceCard.module.css'
import { AttendanceTable } from './AttendanceTable'

interface AttendanceCardProps {
  calendarId: number
  /** Everybody's answers can be changed, and not only read. */
  canEdit: boolean
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

/** Who comes to an event: how many, and everybody by name. */
export function AttendanceCard(props: AttendanceCardProps) {
  const { calendarId } = props
  const dispatch = useAppDispatch()
  const entries = useAppSelector((state) => selectAttendance(state, calendarId))
  const failure = useFailure(ListAvailability.pendingId({ calendarId }))
  return (
    <HXPlainSection title="Attendance">
      {entries ? (
        <>
          <Summary calendarId={calendarId} />
          <AttendanceTable {...props} entries={entries} />
        </>
      ) : (
        <div className={styles.middle}>
          <HXLoadingState failure={failure} onRetry={() => void dispatch(ListAvailability({ calendarId }))} />
        </div>
      )}
    </HXPlainSection>
  )
}

function Summary({ calendarId }: { calendarId: number }) {
  const { available, unavailable, toBeDetermined } = useAppSelector((state) =>
    selectAttendanceCounts(state, calendarId),
  )
  const count = (title: string, value: number | undefined) => (
    <div>
      <dt className={styles.title}>{title}</dt>
      <dd className={styles.count}>{value || '-'}</dd>
    </div>
  )
  return (
    <dl className={styles.summary}>
      {count('Yes', available)}
      {count('No', unavailable)}
      {count('No RSVP', toBeDetermined)}
    </dl>
  )
}

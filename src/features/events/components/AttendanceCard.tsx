import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { ListAvailability } from '../../calendar/availabilitiesOperations'
import type { CalendarEntry } from '../../calendar/calendarEntry'
import { selectAnswerers } from '../../calendar/calendarSelectors'
import { LoadingMembers } from '../../users/components/LoadingMembers'
import { useMembers } from '../../users/useMembers'
import { usePeople } from '../../users/usePeople'
import { selectAttendance, selectAttendanceCounts } from '../attendance'
import styles from './AttendanceCard.module.css'
import { AttendanceTable } from './AttendanceTable'

interface AttendanceCardProps {
  entry: CalendarEntry
  /** Everybody's answers can be changed, and not only read. */
  canEdit: boolean
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

/** Who comes to an event: how many, and everybody by name. */
export function AttendanceCard({ entry, ...props }: AttendanceCardProps) {
  const { id: calendarId, groupId } = entry
  const areMembersKnown = useMembers(groupId)
  const answerers = useAppSelector((state) => selectAnswerers(state, calendarId))
  usePeople(areMembersKnown ? answerers : nobody)
  const entries = useAppSelector((state) => selectAttendance(state, calendarId))
  const { failure, reload } = useLoaded(ListAvailability, { calendarId })
  return (
    <HXPlainSection title="Attendance">
      {entries && areMembersKnown ? (
        <>
          <Summary calendarId={calendarId} />
          <AttendanceTable {...props} calendarId={calendarId} entries={entries} />
        </>
      ) : (
        <div className={styles.middle}>
          {entries ? (
            <LoadingMembers groupId={groupId} />
          ) : (
            <HXLoadingState failure={failure} onRetry={reload} />
          )}
        </div>
      )}
    </HXPlainSection>
  )
}

const nobody: readonly number[] = []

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

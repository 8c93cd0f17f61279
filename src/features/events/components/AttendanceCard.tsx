import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useNow } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { ListAvailability } from '../../calendar/availabilitiesOperations'
import { type CalendarEntry, hasStarted } from '../../calendar/calendarEntry'
import { selectAvailabilities, selectPeopleWithRsvp } from '../../calendar/calendarSelectors'
import { LoadingMembers } from '../../users/components/LoadingMembers'
import { useMembers } from '../../users/useMembers'
import { usePeople } from '../../users/usePeople'
import { type AttendanceEntry, countRsvps, selectAttendance } from '../attendance'
import styles from './AttendanceCard.module.css'
import { AttendanceTable } from './AttendanceTable'

interface AttendanceCardProps {
  entry: CalendarEntry
  /** Everybody's RSVPs can be changed, and not only read. */
  canEdit: boolean
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

/** Who comes to an event: how many, and everybody by name. */
export function AttendanceCard({ entry, ...props }: AttendanceCardProps) {
  const { id: calendarId, groupId } = entry
  const areMembersKnown = useMembers(groupId)
  const people = useAppSelector((state) => selectPeopleWithRsvp(state, calendarId))
  usePeople(areMembersKnown ? people : nobody)
  const entries = useAppSelector((state) => selectAttendance(state, calendarId))
  const { failure, reload } = useLoaded(ListAvailability, { calendarId })
  return (
    <HXPlainSection title="Attendance">
      {entries && areMembersKnown ? (
        <>
          <Summary entry={entry} entries={entries} />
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

interface SummaryProps {
  entry: CalendarEntry
  entries: readonly AttendanceEntry[]
}

/** Who has left the team since still counts for an event that they came to, but needs no seat at the next one. */
function Summary({ entry, entries }: SummaryProps) {
  const rsvps = useAppSelector((state) => selectAvailabilities(state, entry.id))
  const isPast = useNow((now) => hasStarted(entry, now))
  const { available, unavailable, toBeDetermined } = countRsvps(
    (isPast && rsvps) || entries.map(({ availability }) => availability),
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

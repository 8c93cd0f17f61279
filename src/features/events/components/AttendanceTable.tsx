import { useMemo, useState } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { HXTable, type HXTableColumnData } from '../../../design/tables/HXTable'
import { showToast } from '../../../design/toasts/toast'
import { useWindowSize } from '../../../design/windowSize'
import { reasonOf } from '../../../lib/failure'
import { useNavigation } from '../../../navigation'
import { toFailure } from '../../../store/failures'
import { useAppDispatch, useAppSelector, useAppStore, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { useEdit } from '../../../store/useEdit'
import {
  CreateAvailability,
  ListAvailability,
  UpdateAvailability,
} from '../../calendar/availabilitiesOperations'
import {
  type AvailabilityType,
  infoOfAvailability,
  placeholderAvailability,
} from '../../calendar/availability'
import { selectRsvp } from '../../calendar/calendarSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName, type User } from '../../users/user'
import {
  type AttendanceEntry,
  type AttendanceTableColumn,
  attendanceColumns,
  sortAttendanceEntries,
} from '../attendance'
import { SetSortByAttendanceTableColumn } from '../attendanceSlice'
import styles from './AttendanceTable.module.css'
import { AvailabilityCheckBox } from './AvailabilityCheckBox'

interface AttendanceTableProps {
  calendarId: number
  canEdit: boolean
  entries: readonly AttendanceEntry[]
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

/** The members of the team with their RSVPs to an event. */
export function AttendanceTable({ calendarId, canEdit, entries, scroller }: AttendanceTableProps) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { column, isAscending } = useAppSelector(({ attendance }) => attendance)
  const rows = useSteadyOrder(calendarId, entries)
  const { isBiggerThanCompact: hasRoom, isBiggerThanMedium: isWide } = useWindowSize()
  const columns = useMemo(() => {
    const cells: Record<AttendanceTableColumn, HXTableColumnData<User>['cell']> = {
      athlete: (user) => (
        <button
          type="button"
          className={styles.athlete}
          onClick={() => void navigate.push(ProfileRoute, { userId: user.id, scrollToNotes: false })}
        >
          <ProfilePicture name={displayName(user)} imageUrl={user.image} radius={14} />
          <span>{displayName(user)}</span>
        </button>
      ),
      rsvp: (user) => <RSVP calendarId={calendarId} user={user} canEdit={canEdit} />,
      note: ({ id }) => <Note calendarId={calendarId} userId={id} />,
    }
    return Object.entries(attendanceColumns).map(([value, title]) => {
      const column = value as AttendanceTableColumn
      return {
        value,
        title,
        cell: cells[column],
        width: (hasRoom ? wideWidths : widths)[column],
        isRowHeader: column === 'athlete',
        onSort: (isAscending: boolean) =>
          void dispatch(SetSortByAttendanceTableColumn({ column, isAscending })),
      }
    })
  }, [dispatch, navigate, calendarId, canEdit, hasRoom])
  return (
    <HXTable
      label="Attendance"
      columns={columns}
      rows={rows}
      rowKey={rowKey}
      rowHeight={48}
      cellPadding="0 8px"
      headerPadding="12px 8px"
      sortColumn={column}
      sortAscending={isAscending}
      scroller={scroller}
      // Below the page's header, which stays in sight too.
      titlesTop={isWide ? 100 : 0}
    />
  )
}

const rowKey = ({ id }: User) => id

/** The columns fit the smallest phone; the notes get what is left over. */
const widths: Record<AttendanceTableColumn, number> = { athlete: 168, rsvp: 72, note: 96 }
const wideWidths: Record<AttendanceTableColumn, number> = { athlete: 240, rsvp: 88, note: 120 }

/**
 * The members in the chosen order. A changed RSVP leaves its row where it is, so that none jumps away under a finger;
 * another order, other members and RSVPs that were loaded anew sort them again.
 */
function useSteadyOrder(calendarId: number, entries: readonly AttendanceEntry[]): readonly User[] {
  const order = useAppSelector(({ attendance }) => attendance)
  const isLoading = usePending(ListAvailability.pendingId({ calendarId }))
  const users = new Map(entries.map(({ user }) => [user.id, user]))
  const occasion = [order.column, order.isAscending, isLoading, ...users.keys()].join()
  const sort = () => ({ occasion, ids: sortAttendanceEntries(entries, order).map(({ user }) => user.id) })
  const [sorted, setSorted] = useState(sort)
  if (sorted.occasion !== occasion) setSorted(sort())
  return sorted.ids.flatMap((id) => users.get(id) ?? [])
}

interface RSVPProps {
  calendarId: number
  user: User
  canEdit: boolean
}

function RSVP({ calendarId, user, canEdit }: RSVPProps) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const stored = useAppSelector((state) => selectRsvp(state, calendarId, user.id))
  const isCreating = usePending(
    CreateAvailability.pendingId(infoOfAvailability(placeholderAvailability(calendarId, user.id))),
  )

  async function save(type: AvailabilityType) {
    const rsvp = selectRsvp(getState(), calendarId, user.id)
    const info = { ...infoOfAvailability(rsvp ?? placeholderAvailability(calendarId, user.id)), type }
    try {
      await dispatch(quietly(rsvp ? UpdateAvailability(info) : CreateAvailability(info))).unwrap()
    } catch (error) {
      showToast(reasonOf(toFailure(error), 'Something went wrong, please try again'))
      throw error
    }
  }
  const [type, change] = useEdit<AvailabilityType>(stored?.type ?? 'toBeDetermined', save)
  return (
    <AvailabilityCheckBox
      type={type}
      name={displayName(user)}
      isLoading={isCreating}
      onChanged={canEdit ? change : undefined}
    />
  )
}

function Note({ calendarId, userId }: { calendarId: number; userId: number }) {
  const note = useAppSelector((state) => selectRsvp(state, calendarId, userId)?.reasonUnavailable)
  return <span className={styles.note}>{note || '-'}</span>
}

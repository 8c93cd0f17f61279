import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import prRibbon from '../../../design/pictures/prRibbon.svg'
import { HXTable } from '../../../design/tables/HXTable'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { useWindowSize } from '../../../design/windowSize'
import { displayName, type User } from '../../users/user'
import {
  type PastResult,
  type PastResultsOrder,
  type PastResultsTableColumn,
  pastResultsColumns,
} from '../pastResults'
import {
  displayPaceWithUnit,
  displayTotalDistance,
  displayTotalTime,
  effortOrDash,
  timeStampShortFormat,
  type Workout,
} from '../workout'
import styles from './PastResultsTable.module.css'

interface PastResultsTableProps {
  columns: readonly PastResultsTableColumn[]
  rows: readonly PastResult[]
  order: PastResultsOrder
  onSort: (column: PastResultsTableColumn, isAscending: boolean) => void
  emptyText: string
  onUserTap: (userId: number) => void
  onWorkoutTap: (workout: Workout) => void
}

const texts: Partial<Record<PastResultsTableColumn, (workout: Workout) => string>> = {
  date: timeStampShortFormat,
  distance: displayTotalDistance,
  time: displayTotalTime,
  pace: displayPaceWithUnit,
  effort: effortOrDash,
}

/** Workouts of one kind, each a way to its page. */
export function PastResultsTable(props: PastResultsTableProps) {
  const { columns, rows, order, onSort, emptyText, onUserTap, onWorkoutTap } = props
  const isNarrow = !useWindowSize().isBiggerThanMedium
  const cellOf =
    (column: PastResultsTableColumn) =>
    ({ workout, user, isPrWorkout }: PastResult, index: number) => {
      if (column === 'athlete') return user && <Athlete user={user} onTap={() => onUserTap(user.id)} />
      const rank = isPrWorkout ? <img src={prRibbon} alt="Personal best" /> : index + 1
      return (
        // The date is enough for a keyboard; a finger may land anywhere.
        <button
          type="button"
          className={styles.cell}
          tabIndex={column === 'date' ? undefined : -1}
          onClick={() => onWorkoutTap(workout)}
        >
          {column === 'rank' ? rank : texts[column]?.(workout)}
        </button>
      )
    }
  if (rows.length === 0)
    return (
      <div className={styles.empty}>
        <HXEmptyState message={emptyText} />
      </div>
    )
  return (
    <HXTable
      label="Past results"
      columns={columns.map((column) => ({
        value: column,
        title: pastResultsColumns[column],
        isRowHeader: column === 'date',
        onSort: column === 'rank' ? undefined : (isAscending) => onSort(column, isAscending),
        cell: cellOf(column),
      }))}
      rows={rows}
      rowKey={rowKey}
      rowHeight={isNarrow ? 52 : 40}
      cellPadding="0 8px"
      headerPadding="8px"
      sortColumn={order.column}
      sortAscending={order.isAscending}
    />
  )
}

const Athlete = ({ user, onTap }: { user: User; onTap: () => void }) => (
  <button type="button" className={styles.athlete} onClick={onTap}>
    <ProfilePicture name={displayName(user)} imageUrl={user.image} radius={12} />
    <span>{displayName(user)}</span>
  </button>
)

const rowKey = ({ workout }: PastResult) => workout.id

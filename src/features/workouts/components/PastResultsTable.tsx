/*
 * Turns past results into a table whose cells open the workout, except for the athlete's cell,
 * which opens the user. The caller chooses the columns and owns the sort order; the table reports
 * a wish to sort and doesn't reorder the rows here. Without rows, a blank table with the same
 * headers is drawn along with a message.
 */
import type { ReactNode } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import prRibbon from '../../../design/pictures/prRibbon.svg'
import { HXTable } from '../../../design/tables/HXTable'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { useWindowSize } from '../../../design/windowSize'
import { WellnessPill } from '../../journal/components/WellnessPill'
import { displayChoice, getWellnessResponseColor, type QuestionChoice } from '../../journal/journal'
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
  /**
   * Marks the sorted column in the header. The rows are expected in this order already.
   */
  order: PastResultsOrder
  onSort: (column: PastResultsTableColumn, isAscending: boolean) => void
  emptyText: string
  onUserTap: (userId: number) => void
  onWorkoutTap: (workout: Workout) => void
}

/**
 * Without an answer it gives undefined, which leaves the cell blank and hides its button from
 * screen readers.
 */
const choice = (picked: QuestionChoice | undefined) =>
  picked && <WellnessPill text={displayChoice(picked)} color={getWellnessResponseColor(picked.value)} />

/**
 * What a column shows of a result. Rank and athlete are missing because cellOf builds them: one
 * needs the row's position, the other its own tap handler.
 */
const contents: Partial<Record<PastResultsTableColumn, (result: PastResult) => ReactNode>> = {
  date: ({ workout }) => timeStampShortFormat(workout),
  distance: ({ workout }) => displayTotalDistance(workout),
  time: ({ workout }) => displayTotalTime(workout),
  pace: ({ workout }) => displayPaceWithUnit(workout),
  effort: ({ workout }) => effortOrDash(workout),
  mood: ({ mood }) => choice(mood),
  sleep: ({ sleep }) => choice(sleep),
}

/** Workouts of one kind, each a way to its page. */
export function PastResultsTable(props: PastResultsTableProps) {
  const { columns, rows, order, onSort, emptyText, onUserTap, onWorkoutTap } = props
  const isNarrow = !useWindowSize().isBiggerThanMedium
  // Takes the column first and returns the function that draws its cell for a row.
  const cellOf = (column: PastResultsTableColumn) => (result: PastResult, index: number) => {
    const { workout, user, isPrWorkout } = result
    // Comes before the workout button, since a button can't be nested in another. A result without
    // a user has an empty cell here.
    if (column === 'athlete') return user && <Athlete user={user} onTap={() => onUserTap(user.id)} />
    // Positions start at 0, so the first row shows 1. A personal best shows the ribbon in place of
    // its number.
    const rank = isPrWorkout ? <img src={prRibbon} alt="Personal best" /> : index + 1
    const content = column === 'rank' ? rank : contents[column]?.(result)
    return (
      // The date is enough for a keyboard; a finger may land anywhere.
      <button
        type="button"
        className={styles.cell}
        tabIndex={column === 'date' ? undefined : -1}
        aria-hidden={content ? undefined : true}
        onClick={() => onWorkoutTap(workout)}
      >
        {content}
      </button>
    )
  }
  // The blank table is inert, so its headers and cells can't be focused or tapped.
  if (rows.length === 0)
    return (
      <div className={styles.empty}>
        <div inert>
          <HXTable
            label="Past results"
            columns={columns.map((column) => ({
              value: column,
              title: pastResultsColumns[column],
              // Blank rows have no result to draw, so the cells of all columns are empty.
              cell: () => null,
            }))}
            rows={emptyRows}
            rowKey={(row) => row}
            rowHeight={isNarrow ? 52 : 40}
            cellPadding="0 8px"
            headerPadding="8px"
          />
        </div>
        <HXEmptyState message={emptyText} />
      </div>
    )
  // Rank can't be sorted by, as it is merely the position of a row. The date is the row's header
  // and also holds the one workout button that the Tab key reaches.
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

/**
 * A button of its own, reachable by keyboard, unlike the workout cells beside it apart from the
 * date.
 */
const Athlete = ({ user, onTap }: { user: User; onTap: () => void }) => (
  <button type="button" className={styles.athlete} onClick={onTap}>
    <ProfilePicture name={displayName(user)} imageUrl={user.image} radius={12} />
    <span>{displayName(user)}</span>
  </button>
)

/**
 * Five placeholder rows; the numbers serve as their keys and aren't shown.
 */
const emptyRows = [1, 2, 3, 4, 5]
/**
 * The workout's id stays with its row when the order changes, which a position wouldn't.
 */
const rowKey = ({ workout }: PastResult) => workout.id

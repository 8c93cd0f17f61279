import { useMemo, useState } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { IconButton } from '../../../design/buttons/IconButton'
import { BackIcon, ForwardIcon } from '../../../design/icons'
import { HXTable, type HXTableColumnData } from '../../../design/tables/HXTable'
import { showToast } from '../../../design/toasts/toast'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { useNearEnd } from '../../../design/views/useNearEnd'
import { useWindowSize } from '../../../design/windowSize'
import { compactDate } from '../../../lib/dateTexts'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import type { TimeSeriesRange } from '../../timeSeries/timeSeries'
import { usePeople } from '../../users/usePeople'
import { displayName } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import {
  type HXWellnessTableColumn,
  type JournalRowData,
  journalRows,
  sortRows,
  wellnessColumns,
} from '../checkInRows'
import { getWellnessResponseColor } from '../journal'
import { SetSortByWellnessColumn } from '../journalsOperations'
import { useCheckIns } from '../useCheckIns'
import styles from './CheckInsResponsesTable.module.css'
import { WellnessPill } from './WellnessPill'

interface CheckInsResponsesTableProps {
  timeRange: TimeSeriesRange
  /** Without one it lists everybody, with their names. */
  userId: number | undefined
  onUserTap: (userId: number) => void
}

const rowsPerPage = 20

/** The check-ins of a period, one person's of one day a row. */
export function CheckInsResponsesTable({ timeRange, userId, onUserTap }: CheckInsResponsesTableProps) {
  const dispatch = useAppDispatch()
  const [isLookedAt, setIsLookedAt] = useState(false)
  // Any part of it counts: whoever scrolls fast may never stop at its top.
  const section = useNearEnd({ isDue: !isLookedAt, reach: 200, onNear: () => setIsLookedAt(true) })
  const { responses, isLoading, failure, reload } = useCheckIns({ range: timeRange, userId }, isLookedAt)
  const questions = useAppSelector(({ journal }) => journal.questions)
  const order = useAppSelector(({ journal }) => journal.checkInsOrder)
  const isWide = useWindowSize().isBiggerThanMedium
  const [turned, turnTo] = useState(0)
  const users = useAppSelector(({ users }) => (order.column === 'athlete' ? users : undefined))
  const all = useMemo(() => journalRows(responses, questions), [responses, questions])
  const rows = useMemo(() => sortRows(all, order, users), [all, order, users])
  // The wins come last, and on a bad line maybe later.
  const isPart = isLoading || failure !== undefined

  const columns = useMemo(() => {
    const cells: Readonly<Record<HXWellnessTableColumn, HXTableColumnData<JournalRowData>['cell']>> = {
      date: ({ date }) => compactDate(date),
      athlete: (row) => <Athlete row={row} onTap={onUserTap} />,
      mood: ({ mood }) => <Score score={mood} />,
      sleep: ({ sleep }) => <Score score={sleep} />,
      wins: ({ wins }) => (
        <span className={userId === undefined ? styles.teamWins : undefined}>
          {wins.join(', ') || (isPart ? '…' : '—')}
        </span>
      ),
    }
    return (Object.keys(wellnessColumns) as HXWellnessTableColumn[])
      .filter((column) => column !== 'athlete' || userId === undefined)
      .map(
        (column): HXTableColumnData<JournalRowData> => ({
          value: column,
          title: wellnessColumns[column],
          isRowHeader: column === (userId === undefined ? 'athlete' : 'date'),
          cell: cells[column],
          onSort:
            column === 'wins'
              ? undefined
              : (isAscending) => dispatch(SetSortByWellnessColumn({ column, isAscending })),
        }),
      )
  }, [userId, isPart, onUserTap, dispatch])

  const pages = Math.ceil(rows.length / rowsPerPage)
  const page = Math.min(turned, Math.max(0, pages - 1))
  const shown = rows.slice(page * rowsPerPage, (page + 1) * rowsPerPage)
  // Only who is sorted by their names needs everybody's.
  usePeople([...new Set((order.column === 'athlete' ? rows : shown).map(({ uid }) => uid))])
  if (failure && rows.length === 0) return <HXFailedState message={failure} onRetry={reload} />
  return (
    <section ref={section} className={styles.section}>
      <h2 className={styles.title}>Mood/Sleep Scores</h2>
      <HXTable
        label="Mood/Sleep Scores"
        columns={columns}
        rows={shown}
        rowKey={({ date, uid }) => `${date} ${uid}`}
        cellPadding={isWide ? '8px 16px' : '4px 6px'}
        headerPadding={isWide ? '8px 16px' : '8px 6px'}
        sortColumn={order.column}
        sortAscending={order.isAscending}
      />
      {pages === 0 ? (
        <p className={styles.none}>Uh oh! No Check-Ins</p>
      ) : (
        <div className={styles.pages}>
          <IconButton aria-label="Previous page" disabled={page === 0} onClick={() => turnTo(page - 1)}>
            <BackIcon />
          </IconButton>
          <span aria-live="polite">
            Page {page + 1} / {isPart || !isLookedAt ? '…' : pages}
          </span>
          <IconButton aria-label="Next page" disabled={page === pages - 1} onClick={() => turnTo(page + 1)}>
            <ForwardIcon />
          </IconButton>
        </div>
      )}
    </section>
  )
}

function Score({ score }: { score: JournalRowData['mood'] }) {
  return (
    <b className={styles.score}>
      <WellnessPill text={score?.display} color={getWellnessResponseColor(score?.value)} />
    </b>
  )
}

function Athlete({ row: { uid }, onTap }: { row: JournalRowData; onTap: (userId: number) => void }) {
  const athlete = useAppSelector((state) => selectUser(state, uid))
  const name = athlete ? displayName(athlete) : ''
  return (
    <button
      type="button"
      className={styles.athlete}
      aria-label={name || 'User not found'}
      onClick={() => (athlete ? onTap(uid) : showToast('User not found'))}
    >
      <ProfilePicture name={name} imageUrl={athlete?.image} radius={12} />
      <span className={styles.name}>{name}</span>
    </button>
  )
}

import { HXTable, type HXTableColumnData } from '../../../design/tables/HXTable'
import { compactDate } from '../../../lib/dateTexts'
import { firstUpper } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import { selectPlainText } from '../../comments/mentionsSelectors'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { activities } from '../../workouts/activity'
import { displayTotalTime, notesOrDash, type Workout } from '../../workouts/workout'
import styles from './HXWorkoutsTable.module.css'

interface HXWorkoutsTableProps {
  /** Whose workouts they are. */
  userId: number
  workouts: readonly Workout[]
  onWorkoutTap: (workout: Workout) => void
}

const texts = {
  Date: ({ date }: Workout) => compactDate(date),
  Workout: ({ name }: Workout) => name || '-',
  Activity: ({ activity }: Workout) => firstUpper(activities[activity].name),
  Time: displayTotalTime,
  Effort: ({ effort }: Workout) => String(effort ?? '-'),
  Reflection: (workout: Workout) => <Reflection workout={workout} />,
} as const

/** With the names of who is mentioned. */
const Reflection = ({ workout }: { workout: Workout }) =>
  useAppSelector((state) =>
    selectPlainText(state, { text: notesOrDash(workout), mentions: workout.mentions }),
  )

const classes: Partial<Record<string, string | undefined>> = {
  Workout: styles.name,
  Reflection: styles.reflection,
}

/** Somebody's workouts, each a way to its page. */
export function HXWorkoutsTable({ userId, workouts, onWorkoutTap }: HXWorkoutsTableProps) {
  const columns = Object.entries(texts).map(
    ([title, text]): HXTableColumnData<Workout | number> => ({
      value: title,
      title,
      isRowHeader: title === 'Date',
      cell: (workout) =>
        typeof workout === 'number' ? null : (
          // The date is enough for a keyboard; a finger may land anywhere.
          <button
            type="button"
            className={`${styles.cell} ${classes[title] ?? ''}`}
            tabIndex={title === 'Date' ? undefined : -1}
            onClick={() => onWorkoutTap(workout)}
          >
            {text(workout)}
          </button>
        ),
    }),
  )
  const isEmpty = workouts.length === 0
  return (
    <div className={isEmpty ? styles.emptyTable : styles.table}>
      <HXTable
        label="Recent training"
        columns={columns}
        rows={isEmpty ? [1, 2, 3, 4] : workouts}
        rowKey={(workout) => (typeof workout === 'number' ? workout : workout.id)}
        cellPadding="0"
      />
      {isEmpty && (
        <div className={styles.over}>
          <ProfileEmptyState userId={userId} component="trainingVolume" className={styles.empty} />
        </div>
      )}
    </div>
  )
}

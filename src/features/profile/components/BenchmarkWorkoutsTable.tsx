import { HXTable } from '../../../design/tables/HXTable'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { getUnitTitle } from '../../workouts/benchmarkTexts'
import type { Workout } from '../../workouts/workout'
import { GetWorkoutBenchmarks, GetWorkoutsByBenchmark } from '../../workouts/workoutsOperations'
import { selectWorkoutsByBenchmark } from '../../workouts/workoutsSelectors'
import { type BenchmarkTableColumn, benchmarkTableColumns, getColumns } from '../benchmarkColumns'
import styles from './BenchmarkWorkoutsTable.module.css'

interface BenchmarkWorkoutsTableProps {
  userId: number
  /** The athlete's own records; otherwise their team's averages. */
  isPersonal: boolean
  onWorkoutTap: (workout: Workout) => void
}

type Row = ReturnType<typeof selectWorkoutsByBenchmark>[number]

/** The results in every standard test, each with the way to its workout. */
export function BenchmarkWorkoutsTable({ userId, isPersonal, onWorkoutTap }: BenchmarkWorkoutsTableProps) {
  const dispatch = useAppDispatch()
  const sport = useAppSelector(selectGroupSport)
  const rows = useAppSelector((state) => selectWorkoutsByBenchmark(state, userId))
  const keys = [GetWorkoutsByBenchmark.pendingId({ userId }), GetWorkoutBenchmarks.pendingId({ userId })]
  const isLoading = usePending(...keys)
  const failure = useFailure(...keys)
  function reload() {
    void dispatch(GetWorkoutBenchmarks({ userId }))
    void dispatch(GetWorkoutsByBenchmark({ userId }))
  }
  if (isLoading || failure)
    return (
      <div className={styles.middle}>
        {isLoading ? (
          <HXLoadingIndicator />
        ) : (
          <HXFailedState message={failure?.message ?? ''} onRetry={reload} />
        )}
      </div>
    )

  const cellOf =
    (column: BenchmarkTableColumn) =>
    ({ benchmark, personal, team }: Row) => {
      const text = benchmarkTableColumns[column].text(benchmark, isPersonal, sport)
      const workout = isPersonal ? personal : team
      if (column !== 'workout') return workout ? text : '-'
      if (!workout) return text
      return (
        <button type="button" className={styles.link} onClick={() => onWorkoutTap(personal ?? workout)}>
          {text}
        </button>
      )
    }
  return (
    <div className={styles.table}>
      <HXTable
        label={isPersonal ? 'Personal records' : 'Team averages'}
        columns={getColumns(isPersonal, sport).map((value) => ({
          value,
          title: benchmarkTableColumns[value].title,
          isRowHeader: value === 'workout',
          cell: cellOf(value),
        }))}
        rows={rows}
        rowKey={({ benchmark }) => getUnitTitle(benchmark)}
      />
    </div>
  )
}

import { HXTable } from '../../../design/tables/HXTable'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppSelector, usePending } from '../../../store/hooks'
import { allOf, useLoaded } from '../../../store/useLoaded'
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
  const sport = useAppSelector(selectGroupSport)
  const rows = useAppSelector((state) => selectWorkoutsByBenchmark(state, userId))
  const { failure, reload } = allOf(
    useLoaded(GetWorkoutBenchmarks, { userId }),
    useLoaded(GetWorkoutsByBenchmark, { userId }),
  )
  const isLoading = usePending(
    GetWorkoutBenchmarks.pendingId({ userId }),
    GetWorkoutsByBenchmark.pendingId({ userId }),
  )
  const hasResults = rows.some(({ personal, team }) => personal ?? team)
  if (!hasResults && (isLoading || failure))
    return (
      <div className={styles.middle}>
        <HXLoadingState failure={failure} onRetry={reload} />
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

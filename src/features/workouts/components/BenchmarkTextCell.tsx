import { useAppSelector } from '../../../store/hooks'
import { type BenchmarkColumn, getUnitDateText } from '../benchmarkTexts'
import { benchmarkKey, selectGroupBenchmarks } from '../workoutsSelectors'

interface BenchmarkTextCellProps {
  userId: number
  column: BenchmarkColumn
}

/** A member's best in a standard test, and when that was. */
export function BenchmarkTextCell({ userId, column }: BenchmarkTextCellProps) {
  const { filterUnit, unitFilterValue, text } = column
  const entry = useAppSelector(
    (state) => selectGroupBenchmarks(state)?.[userId]?.[benchmarkKey(filterUnit, unitFilterValue)],
  )
  if (!entry?.userBest) return null
  return `${text(entry)} (${getUnitDateText(entry, true)})`
}

import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import type { GroupSport } from '../../groups/group'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { selectUser } from '../../users/usersSelectors'
import { type BenchmarkEntry, benchmarksPlaceholderEntries } from '../../workouts/benchmark'
import { getUnitTitle } from '../../workouts/benchmarkTexts'
import { GetWorkoutBenchmarks } from '../../workouts/workoutsOperations'
import { selectUserBenchmarkEntries } from '../../workouts/workoutsSelectors'
import { BenchmarkChartLegend, BenchmarksChart } from './BenchmarksChart'
import styles from './BenchmarksTile.module.css'
import { RadarWeb } from './RadarWeb'

/** Somebody's best results in the standard tests of their sport. */
export function BenchmarksTile({ userId }: { userId: number }) {
  const sport = useAppSelector(selectGroupSport)
  const firstName = useAppSelector((state) => selectUser(state, userId)?.firstName ?? '')
  const entries = useAppSelector((state) => selectUserBenchmarkEntries(state, userId))
  const { failure, reload } = useLoaded(GetWorkoutBenchmarks, { userId })
  return (
    <div className={styles.tile}>
      {!entries ? (
        <div className={styles.middle}>
          <HXLoadingState failure={failure} onRetry={reload} />
        </div>
      ) : entries.userWorkoutsCount === 0 ? (
        <EmptyBenchmarksChart userId={userId} benchmarks={entries.benchmarks} sport={sport} />
      ) : (
        <>
          <BenchmarksChart benchmarks={entries.benchmarks} sport={sport} firstName={firstName} />
          <BenchmarkChartLegend firstName={firstName} />
        </>
      )}
    </div>
  )
}

const activityTypes: Readonly<Record<GroupSport, string>> = {
  rowing: 'Rowing machine',
  running: 'Running',
  swimming: 'Swimming',
  other: 'Running',
}

interface EmptyBenchmarksChartProps {
  userId: number
  benchmarks: readonly BenchmarkEntry[]
  sport: GroupSport
}

/** The tests that there are, before any of them was done. */
function EmptyBenchmarksChart({ userId, benchmarks, sport }: EmptyBenchmarksChartProps) {
  const shown = benchmarks.length > 0 ? benchmarks : benchmarksPlaceholderEntries(sport)
  return (
    <>
      <RadarWeb titles={shown.map(getUnitTitle)} titleOffset={0.12} label="The benchmarks of the sport" />
      <div className={styles.over}>
        <ProfileEmptyState
          userId={userId}
          component="benchmarks"
          textBuilder={(text) => text.replace('{activityType}', activityTypes[sport])}
          className={styles.empty}
        />
      </div>
    </>
  )
}

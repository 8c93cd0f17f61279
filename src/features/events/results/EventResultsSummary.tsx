import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useWindowSize } from '../../../design/windowSize'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import type { CalendarEntry } from '../../calendar/calendarEntry'
import { selectPlannedWorkout } from '../../calendar/calendarSelectors'
import { EventTimeLocationDetails } from '../../calendar/components/EventTimeLocationDetails'
import { WorkoutRoute } from '../../feed/feedRoutes'
import { ImageGallery } from '../../files/components/ImageGallery'
import { TileItem } from '../../profile/components/TileItem'
import { EffortBarChart } from '../../workouts/components/EffortBarChart'
import { WorkoutSpecTile } from '../../workouts/components/WorkoutSpecTile'
import type { Workout } from '../../workouts/workout'
import { CalendarEventRoute } from '../eventsRoutes'
import styles from './EventResultsSummary.module.css'
import { selectBestWorkouts, selectEventWorkoutResults } from './eventResultsSelectors'

/** An event with what was planned for it, and how that went for the team. */
export function EventResultsSummary({ entry }: { entry: CalendarEntry }) {
  const best = useAppSelector((state) => selectBestWorkouts(state, entry.id))
  return (
    <div className={styles.summary}>
      <EventResultsSummaryCard entry={entry} best={best} />
      <HXPlainSection title="Perceived Effort of the Team">
        <EffortBarChart efforts={best.flatMap(({ effort }) => effort ?? [])} />
      </HXPlainSection>
    </div>
  )
}

interface EventResultsSummaryCardProps {
  entry: CalendarEntry
  /** Of each athlete. */
  best: readonly Workout[]
}

function EventResultsSummaryCard({ entry, best }: EventResultsSummaryCardProps) {
  const navigate = useNavigation()
  const { id: calendarId, start, end } = entry
  const workoutSpec = useAppSelector((state) => selectPlannedWorkout(state, calendarId))
  const userId = useAppSelector(({ auth }) => auth.userId)
  const { modified, noWorkout } = useAppSelector((state) => selectEventWorkoutResults(state, calendarId))
  const isWide = useWindowSize().isBiggerThanMedium
  const own = best.find(({ uid }) => uid === userId)
  return (
    <HXPlainSection
      title={entry.title}
      titleStyle="headlineSmall"
      className={styles.card}
      onTitleTap={() => void navigate.push(CalendarEventRoute, { calendarId, showWorkoutsTab: false })}
    >
      <div className={styles.details}>
        <EventTimeLocationDetails entry={{ start, end }} showDate />
        {workoutSpec && (
          <WorkoutSpecTile
            workout={own}
            workoutSpec={workoutSpec}
            onTap={() =>
              void navigate.push(WorkoutRoute, { workoutId: own?.id, workoutSpecId: workoutSpec.id })
            }
          />
        )}
        <ImageGallery of="event" images={[...new Set(best.flatMap(({ images }) => images))]} />
        {/* On wide windows the tabs of the results say it. */}
        {!isWide && (
          <ResultsCompletionCard
            assigned={best.length}
            modified={modified.length}
            noWorkout={noWorkout.length}
          />
        )}
      </div>
    </HXPlainSection>
  )
}

interface ResultsCompletionCardProps {
  assigned: number
  modified: number
  noWorkout: number
}

const ResultsCompletionCard = ({ assigned, modified, noWorkout }: ResultsCompletionCardProps) => (
  <dl className={styles.counts}>
    <TileItem label="Assigned" value={String(assigned || '-')} />
    <TileItem label="Modified" value={String(modified || '-')} />
    <TileItem label="No Workout" value={String(noWorkout || '-')} />
  </dl>
)

import Button from '@mui/material/Button'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useNow } from '../../../lib/useNow'
import { useNavigation } from '../../../navigation'
import { useAppSelector, usePending } from '../../../store/hooks'
import { type CalendarEntry, hasEnded } from '../../calendar/calendarEntry'
import { selectOwnAvailability } from '../../calendar/calendarSelectors'
import { CalendarPill } from '../../calendar/components/CalendarPill'
import { WorkoutRoute } from '../../feed/feedRoutes'
import { CreateWorkoutRoute } from '../../workoutForm/workoutFormRoutes'
import { LoggedByDetails } from '../../workouts/components/LoggedByDetails'
import { WorkoutSpecTile } from '../../workouts/components/WorkoutSpecTile'
import { ListCalendarWorkoutResults } from '../../workouts/workoutsOperations'
import { AssignWorkoutRoute, CalendarEventResultsRoute } from '../eventsRoutes'
import { type EventWorkout, selectEventWorkout } from '../eventWorkout'
import styles from './WorkoutDetailsCard.module.css'

interface WorkoutDetailsCardProps {
  entry: CalendarEntry
  canEdit: boolean
}

/** The workout that is planned for an event: what it is, who has done it, and the way to log one's own. */
export function WorkoutDetailsCard({ entry, canEdit }: WorkoutDetailsCardProps) {
  const { id: calendarId, groupId, workoutSpecId } = entry
  const workout = useAppSelector((state) => selectEventWorkout(state, calendarId))
  const isKnown = useAppSelector(({ workouts }) => workouts.calendarResults[calendarId] !== undefined)
  const isAsked = usePending(ListCalendarWorkoutResults.pendingId({ calendarId, groupId }))
  // Without a plan hardly ever anybody has logged something, and what stands below would jump.
  const isLoading = workoutSpecId !== undefined && isAsked && !isKnown
  return (
    <HXPlainSection
      title="Workout"
      titleStyle="titleLarge"
      trailingInline
      trailing={isKnown && workout.workoutSpec && <Status entry={entry} workout={workout} />}
    >
      {isLoading ? (
        <div className={styles.loading}>
          <HXLoadingIndicator />
        </div>
      ) : (
        <Content entry={entry} canEdit={canEdit} workout={workout} />
      )}
    </HXPlainSection>
  )
}

function Status({ entry, workout }: { entry: CalendarEntry; workout: EventWorkout }) {
  const { type } = useAppSelector((state) => selectOwnAvailability(state, entry.id))
  const isOver = useNow((now) => hasEnded(entry, now))
  if (workout.currentUserWorkout) return <CalendarPill state="green" isWorkout />
  if (type === 'unavailable' || !isOver) return null
  return <CalendarPill state="yellow" isWorkout />
}

function Content({ entry, canEdit, workout }: WorkoutDetailsCardProps & { workout: EventWorkout }) {
  const navigate = useNavigation()
  const { id: calendarId } = entry
  const { workoutSpec, currentUserWorkout, firstCompletedBy, completedCount, totalCount } = workout
  const ids = { workoutId: currentUserWorkout?.id, workoutSpecId: workoutSpec?.id }
  const log = () => void navigate.push(CreateWorkoutRoute, { calendarId, workoutSpecId: workoutSpec?.id })
  const isLogFirst = !currentUserWorkout && !canEdit
  return (
    <div className={styles.content}>
      {isLogFirst && <HXButton type="secondary" label="Log a Workout" height={40} onPressed={log} />}
      {firstCompletedBy && (
        <LoggedByDetails
          totalCount={totalCount}
          completedCount={completedCount}
          firstCompletedBy={firstCompletedBy}
        />
      )}
      <WorkoutSpecTile
        workout={currentUserWorkout}
        workoutSpec={workoutSpec}
        onTap={() => void navigate.push(WorkoutRoute, ids)}
      />
      {entry.workoutSpecId === undefined && canEdit && (
        <HXButton
          type="secondary"
          label="Assign Workout"
          height={40}
          onPressed={() => void navigate.push(AssignWorkoutRoute, { calendarId })}
        />
      )}
      <HXButton
        type="tertiary"
        label="See Results"
        height={40}
        onPressed={() => void navigate.push(CalendarEventResultsRoute, { calendarId })}
      />
      {!isLogFirst && (
        <Button onClick={log}>{currentUserWorkout ? 'Log another workout' : 'Log a Workout'}</Button>
      )}
    </div>
  )
}

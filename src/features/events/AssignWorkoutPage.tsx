import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { OptionsDialog } from '../../design/dialogs/dialogs'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { showToast } from '../../design/toasts/toast'
import { HXPage } from '../../design/views/HXPage'
import { LoadingPage } from '../../design/views/LoadingPage'
import { reasonOf } from '../../lib/failure'
import { type ArgsOf, useLeaveGuard, useNavigation, usePage, usePageTitle } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppSelector, useAppStore, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import type { WorkoutSpecInfo } from '../calendar/calendarEntryInfo'
import { AssignWorkout } from '../calendar/calendarOperations'
import { selectCalendarEntry } from '../calendar/calendarSelectors'
import { selectGroupSport } from '../groups/groupsSelectors'
import { useFormTeam } from '../outbox/useFormTeam'
import styles from './AssignWorkoutPage.module.css'
import { EventWorkoutFields } from './components/EventWorkoutFields'
import type { EventStart } from './editEvent'
import { isFollowed } from './eventReach'
import { AssignWorkoutRoute } from './eventsRoutes'
import { useStoredEvent } from './useStoredEvent'
import { isComplete, isSamePlan, newPlan } from './workoutPlan'

/** Where a coach says what is to be trained at an event. */
export default function AssignWorkoutPage({ calendarId, plan }: ArgsOf<typeof AssignWorkoutRoute>) {
  usePageTitle('Assign Workout')
  useFormTeam()
  const { close } = usePage(AssignWorkoutRoute)
  if (calendarId === undefined) return <AssignWorkoutForm start={plan} onSubmit={close} />
  return <StoredEvent calendarId={calendarId} />
}

function StoredEvent({ calendarId }: { calendarId: number }) {
  const { start, failure, load } = useStoredEvent(calendarId)
  if (!start) return <LoadingPage title="Assign Workout" failure={failure} onRetry={load} />
  return <EventWorkout start={start} />
}

/** Saves the workout with its event. */
function EventWorkout({ start: { event, plan } }: { start: EventStart }) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const { close } = usePage()

  async function save(spec: WorkoutSpecInfo) {
    const stored = selectCalendarEntry(getState(), event.id)
    const isForAll = stored && isFollowed(stored) && (await OptionsDialog.show('Attach Workout to'))
    // Somebody else may have planned another one meanwhile.
    if (!isForAll && isSamePlan(spec, plan)) return close()
    const reach = isForAll ? 'currentAndFollowing' : 'current'
    const result = await dispatch(quietly(AssignWorkout({ calendarId: event.id, spec, reach })))
    if (!AssignWorkout.fulfilled.match(result))
      return showToast(reasonOf(toFailure(result.error), 'Error creating the workout'))
    showToast('Workout created')
    close()
  }
  return <AssignWorkoutForm start={plan} onSubmit={(spec) => void save(spec)} />
}

interface AssignWorkoutFormProps {
  start: WorkoutSpecInfo | undefined
  onSubmit: (plan: WorkoutSpecInfo) => void
}

function AssignWorkoutForm({ start, onSubmit }: AssignWorkoutFormProps) {
  const navigate = useNavigation()
  const sport = useAppSelector(selectGroupSport)
  const isSaving = usePending(AssignWorkout)
  const [before] = useState(start ?? newPlan(sport))
  const [plan, setPlan] = useState(before)
  useLeaveGuard(() => !isSaving && (isSamePlan(plan, before) || showDiscardChangesDialog()))
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: the close button does the same
    <div
      className={styles.area}
      onClick={({ target, currentTarget }) => {
        if (target === currentTarget.firstElementChild) navigate.back()
      }}
    >
      <HXPage
        title="Assign Workout"
        onClose={navigate.back}
        footer={
          <HXButton
            type="secondary"
            label="Save Changes"
            isEnabled={isComplete(plan)}
            isLoading={isSaving}
            onPressed={() => onSubmit(plan)}
          />
        }
      >
        <p className={styles.explanation}>
          Assign a workout for this event. Athletes post the workout result and are ranked in a data table.
        </p>
        <EventWorkoutFields plan={plan} onChanged={setPlan} />
      </HXPage>
    </div>
  )
}

import Button from '@mui/material/Button'
import { onceAtATime } from '../../../lib/onceAtATime'
import { isNullOrEmpty } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { WrittenText } from '../../comments/components/WrittenText'
import { CalendarEventResultsRoute, CalendarEventRoute } from '../../events/eventsRoutes'
import { selectRoleIn } from '../../memberships/membershipsSelectors'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import { ListMemberRsvps } from '../availabilitiesOperations'
import type { Availability, AvailabilityType } from '../availability'
import { type CalendarEntry, hasStarted } from '../calendarEntry'
import { type EventTile, selectEventTile, selectPlannedWorkout } from '../calendarSelectors'
import styles from './CalendarInnerEventDetails.module.css'
import { CalendarPill, pillStates } from './CalendarPill'
import { EventTimeLocationDetails } from './EventTimeLocationDetails'
import { RSVPChoices } from './RSVPChoices'

/** An event in the calendar: when, where and what, and whether one comes. */
export function CalendarInnerEventDetails({ entry }: { entry: CalendarEntry }) {
  const navigate = useNavigation()
  const spec = useAppSelector((state) => selectPlannedWorkout(state, entry.id))
  return (
    <article className={entry.workoutSpecId === undefined ? styles.event : styles.workout}>
      <h4 className={styles.title}>
        {spec && <WorkoutActivityIcon activity={spec.activity} size={16} />}
        <button
          type="button"
          className={styles.open}
          onClick={() =>
            void navigate.push(CalendarEventRoute, { calendarId: entry.id, showWorkoutsTab: false })
          }
        >
          {entry.title}
        </button>
      </h4>
      <EventTimeLocationDetails entry={entry} />
      {!isNullOrEmpty(entry.notes) && (
        <p className={styles.notes}>
          <WrittenText text={entry.notes} mentions={entry.mentions} />
        </p>
      )}
      <EventStatus entry={entry} />
    </article>
  )
}

const ask = onceAtATime(async (rsvp: Availability, chosen: AvailabilityType) => {
  const { showRSVPAvailabilitySheet } = await import('./RSVPAvailabilitySheet')
  await showRSVPAvailabilitySheet(rsvp, chosen)
})

function EventStatus({ entry }: { entry: CalendarEntry }) {
  const navigate = useNavigation()
  const { currentUserAvailability, counts, currentUserCompletedWorkout } = useAppSelector((state) =>
    selectEventTile(state, entry.id),
  )
  const isSupporter = useAppSelector((state) => selectRoleIn(state, entry.groupId)) === 'supporter'
  const { type } = currentUserAvailability

  const isPast = useNow((now) => hasStarted(entry, now))
  if (isPast) {
    // Supporters are shown no workouts: to them it would seem that nobody has done it.
    if (entry.workoutSpecId === undefined || isSupporter)
      return type === 'unavailable' && <CalendarPill state="red" />
    return (
      <div className={styles.status}>
        <Button
          className={styles.results}
          size="small"
          onClick={() => void navigate.push(CalendarEventResultsRoute, { calendarId: entry.id })}
        >
          See Results
        </Button>
        {!currentUserCompletedWorkout && <CalendarPill state={type === 'unavailable' ? 'red' : 'yellow'} />}
      </div>
    )
  }

  // Others change their RSVP on the event's page, which asks no supporters.
  if (type === 'toBeDetermined' || isSupporter)
    return (
      <fieldset className={styles.question}>
        <legend>RSVP</legend>
        <RSVPChoices type={type} onChosen={(chosen) => void ask(currentUserAvailability, chosen)} />
      </fieldset>
    )
  return (
    <div className={styles.status}>
      <Counts entry={entry} counts={counts} />
      <CalendarPill state={pillStates[type]} />
    </div>
  )
}

/** How many come. */
function Counts({ entry, counts }: { entry: CalendarEntry; counts: EventTile['counts'] }) {
  useLoaded(ListMemberRsvps, { calendarId: entry.id })
  return (
    <span className={styles.counts}>
      <span>RSVPs:</span> {counts && `${counts.going} Yes, ${counts.notGoing} No`}
    </span>
  )
}

import { HXButton } from '../../../design/buttons/HXButton'
import { EventIcon } from '../../../design/icons'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import type { Announcement } from '../../announcements/announcement'
import { HXCardHeader } from '../../announcements/components/HXCardHeader'
import type { CalendarEntry } from '../../calendar/calendarEntry'
import { WrittenText } from '../../comments/components/WrittenText'
import { CalendarEventRoute } from '../../events/eventsRoutes'
import { ImageGallery } from '../../files/components/ImageGallery'
import { selectWellness } from '../../journal/journalsSelectors'
import { selectUser } from '../../users/usersSelectors'
import { CreateWorkoutRoute } from '../../workoutForm/workoutFormRoutes'
import { WorkoutResultStats } from '../../workouts/components/WorkoutResultStats'
import { WorkoutSpecTile } from '../../workouts/components/WorkoutSpecTile'
import type { Workout, WorkoutSpec } from '../../workouts/workout'
import { PostActions } from './PostActions'
import { RemarkView } from './RemarkView'
import styles from './WorkoutResultsCard.module.css'

interface WorkoutResultsCardProps {
  workout: Workout | undefined
  workoutSpec: WorkoutSpec | undefined
  /** The event that the workout was planned for. */
  linkedEntry: CalendarEntry | undefined
  /** The post that shows the workout in the selected team. */
  post: Announcement | undefined
  onUserTap: (userId: number) => void
}

/** An athlete's workout, or a planned one. */
export function WorkoutResultsCard(props: WorkoutResultsCardProps) {
  const { workout, workoutSpec, linkedEntry, post, onUserTap } = props
  return (
    <article className={styles.card}>
      {workout && <ImageGallery of="workout" images={workout.images} />}
      {workout && post && <Author workout={workout} onUserTap={onUserTap} />}
      {workout?.remark && <RemarkView remark={workout.remark} />}
      <div className={styles.content}>
        <header>
          <h2 className={workout ? styles.name : styles.assigned}>{workout?.name ?? 'Assigned Workout'}</h2>
          {linkedEntry && <LinkedEvent entry={linkedEntry} />}
        </header>
        {workout ? (
          <Results workout={workout} workoutSpec={workoutSpec} />
        ) : (
          <Plan workoutSpec={workoutSpec} linkedEntry={linkedEntry} />
        )}
      </div>
      {workout && post && <PostActions post={post} />}
    </article>
  )
}

function Author({ workout, onUserTap }: { workout: Workout; onUserTap: (userId: number) => void }) {
  const owner = useAppSelector((state) => selectUser(state, workout.uid))
  if (!owner) return null
  return (
    <HXCardHeader
      user={owner}
      time={workout.timestamp}
      type="workout"
      workout={workout}
      onProfileTap={() => onUserTap(owner.id)}
    />
  )
}

function LinkedEvent({ entry: { id: calendarId, title } }: { entry: CalendarEntry }) {
  const navigate = useNavigation()
  return (
    <p className={styles.event}>
      <EventIcon />
      Linked to
      <button type="button" onClick={() => void navigate.push(CalendarEventRoute, { calendarId })}>
        {title}
      </button>
    </p>
  )
}

function Results({ workout, workoutSpec }: { workout: Workout; workoutSpec: WorkoutSpec | undefined }) {
  const navigate = useNavigation()
  const isOwn = useAppSelector(({ auth }) => auth.userId === workout.uid)
  const wellnessOf = useAppSelector(selectWellness)
  const { id: workoutId, uid, date, notes, mentions, images } = workout
  const hasNotes = Boolean(notes?.trim())
  const edit = (what: { focusNotes: true } | { addPhotosPush: true }) =>
    void navigate.push(CreateWorkoutRoute, { workoutId, ...what })
  return (
    <>
      {notes && hasNotes && (
        <p className={styles.notes}>
          <WrittenText text={notes} mentions={mentions} />
        </p>
      )}
      {workoutSpec && (
        <HXPlainSection title="Assigned Workout" titleStyle="titleMedium" noShadow inset="0">
          <WorkoutSpecTile workout={workout} workoutSpec={workoutSpec} />
        </HXPlainSection>
      )}
      <WorkoutResultStats workout={workout} wellness={isOwn ? wellnessOf(uid, date) : undefined} />
      {isOwn && !hasNotes && (
        <Prompt
          text="Reflect on your workout"
          label="Add Reflection"
          onPressed={() => edit({ focusNotes: true })}
        />
      )}
      {isOwn && hasNotes && images.length === 0 && (
        <Prompt
          text="Show how the workout went with some photos"
          label="Add Photos"
          onPressed={() => edit({ addPhotosPush: true })}
        />
      )}
    </>
  )
}

function Prompt({ text, label, onPressed }: { text: string; label: string; onPressed: () => void }) {
  return (
    <div className={styles.prompt}>
      <p>{text}</p>
      <HXButton type="tertiary" label={label} height={40} expand={false} onPressed={onPressed} />
    </div>
  )
}

function Plan({ workoutSpec, linkedEntry }: Pick<WorkoutResultsCardProps, 'workoutSpec' | 'linkedEntry'>) {
  const navigate = useNavigation()
  return (
    <>
      <WorkoutSpecTile workoutSpec={workoutSpec} />
      {workoutSpec && linkedEntry && (
        <HXButton
          type="secondary"
          label="Log Workout"
          height={40}
          onPressed={() =>
            void navigate.push(CreateWorkoutRoute, {
              calendarId: linkedEntry.id,
              workoutSpecId: workoutSpec.id,
            })
          }
        />
      )}
    </>
  )
}

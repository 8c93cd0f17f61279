import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { HXLinkedCardHeader } from '../../announcements/components/HXCardHeader'
import { ImageGallery } from '../../files/components/ImageGallery'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName, isCoach, type User } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import { CreateWorkoutRoute } from '../../workoutForm/workoutFormRoutes'
import { FeedWorkoutStats } from '../../workouts/components/FeedWorkoutStats'
import { displayTotalDistance, displayTotalTime, generateName, type Workout } from '../../workouts/workout'
import { selectWorkoutPost } from '../../workouts/workoutsSelectors'
import { useOpenWorkout } from '../useOpenWorkout'
import { HXCardActions } from './HXCardActions'
import styles from './LinkedFeedCard.module.css'
import { PostActions } from './PostActions'
import { PostTexts } from './PostTexts'
import { RemarkView } from './RemarkView'

interface LinkedFeedCardProps {
  /** Whose workout comes first. */
  user: User
  /** The others who took part. */
  others: readonly User[]
  /** The workout of each of them, the first one's before the others'. */
  workouts: readonly [Workout, ...Workout[]]
  onMoreTap: () => void
}

/** A workout that several did together: what they share once, then how it was for each of them. */
export function LinkedFeedCard({ user, others, workouts, onMoreTap }: LinkedFeedCardProps) {
  const navigate = useNavigation()
  const openWorkout = useOpenWorkout()
  const [workout] = workouts
  // Whoever corrects theirs speaks for nobody else.
  const haveSame = (textOf: (workout: Workout) => string) =>
    workouts.every((each) => textOf(each) === textOf(workout))
  const haveSameResult = haveSame(resultOf)
  return (
    <>
      <HXLinkedCardHeader
        author={user}
        others={others}
        workout={workout}
        isSameForAll={haveSame(generateName)}
        onProfileTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
        onWorkoutTap={() => openWorkout(workout)}
        onMoreTap={onMoreTap}
      />
      {haveSameResult && (
        <div className={styles.figures}>
          <FeedWorkoutStats workout={workout} />
        </div>
      )}
      {workout.remark && <RemarkView remark={workout.remark} />}
      <div className={styles.photos}>
        <ImageGallery of="together" images={[...new Set(workouts.flatMap(({ images }) => images))]} />
      </div>
      <ul className={styles.athletes}>
        {workouts.map((each) => (
          <LinkedChildCard key={each.id} workout={each} hasFigures={!haveSameResult} />
        ))}
      </ul>
    </>
  )
}

const resultOf = (workout: Workout) => `${displayTotalDistance(workout)} ${displayTotalTime(workout)}`

/** How it was for one of them, with figures where these differ. */
function LinkedChildCard({ workout, hasFigures }: { workout: Workout; hasFigures: boolean }) {
  const openWorkout = useOpenWorkout()
  const navigate = useNavigation()
  const athlete = useAppSelector((state) => selectUser(state, workout.uid))
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const isOwn = useAppSelector(({ auth }) => auth.userId === workout.uid)
  const post = useAppSelector((state) => selectWorkoutPost(state, workout.id))
  if (!athlete) return null
  const { id: workoutId, name, notes, mentions } = workout
  const fullName = displayName(athlete)
  return (
    <li className={styles.athlete}>
      <div className={styles.header}>
        <button
          type="button"
          className={styles.picture}
          aria-label={`Profile of ${fullName}`}
          onClick={() => void navigate.push(ProfileRoute, { userId: athlete.id })}
        >
          <ProfilePicture
            name={fullName}
            imageUrl={athlete.image}
            radius={16}
            showCoachBanner={isCoach(athlete, groupId)}
          />
        </button>
        <div className={styles.person}>
          <button type="button" className={styles.name} onClick={() => openWorkout(workout)}>
            {fullName}
          </button>
          {!notes && !isOwn && <p className={styles.reflection}>No Reflection</p>}
          {!notes && isOwn && (
            <button
              type="button"
              className={styles.reflection}
              onClick={() => void navigate.push(CreateWorkoutRoute, { workoutId })}
            >
              Tap to Add Your Reflection
            </button>
          )}
        </div>
      </div>
      {hasFigures && (
        <div className={styles.ownFigures}>
          <FeedWorkoutStats workout={workout} />
        </div>
      )}
      {notes && <PostTexts title={name} details={notes} mentions={mentions} />}
      {post ? <PostActions post={post} /> : <HXCardActions {...noPost} />}
    </li>
  )
}

const ignore = () => {}
const noPost = { likeCount: 0, commentCount: 0, onLike: ignore, onLikesTap: ignore, onComment: ignore }
